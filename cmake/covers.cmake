# A cover, and the picture and voice that tell how it is played, for each scene of a game, drawn from the game in play.
# They are made again when a file in the game's folder changes, or the way of drawing them; not when the engine, the kit
# or another game does.
file(GLOB recipe CONFIGURE_DEPENDS tools/covers/* server/features/training/wear.h)
set(cover_sources ${recipe})
list(FILTER cover_sources INCLUDE REGEX "\\.cpp$")
app_program(cover_tool ${cover_sources})
target_link_libraries(cover_tool PRIVATE scene_tools)

file(GLOB_RECURSE game_files CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} games/*.scene games/*.template games/*.data
     games/*.clip games/*.states games/*.material games/*.cpp games/*.h games/*.yaml games/*.png games/*.svg games/*.tsv)
list(FILTER game_files EXCLUDE REGEX "_(test|bench)\\.(cpp|h)$|/sounds/")
set(games "")
foreach(file ${game_files})
    if(file MATCHES "^(games/[^/]+/[^/]+)/(.*)")
        list(APPEND files_of_${CMAKE_MATCH_1} ${CMAKE_SOURCE_DIR}/${file})
        if(CMAKE_MATCH_2 STREQUAL scenes.tsv)
            list(APPEND games ${CMAKE_MATCH_1})
        endif()
    endif()
endforeach()

set(covers "")
foreach(game ${games})
    cmake_path(GET game FILENAME name)
    made(covers covers-${name} ANY_BUILD COMMAND cover_tool ${CMAKE_SOURCE_DIR}/${game} ${made_media}
         INPUTS ${recipe} ${files_of_${game}})
endforeach()
add_custom_target(covers ALL DEPENDS ${covers})
add_dependencies(covers cover_tool content_tool)
