# Pictures and sounds, made from their descriptions into build/content/. See content/README.md.
set(content_folder ${CMAKE_BINARY_DIR}/content)
set(content_packages ${CMAKE_SOURCE_DIR}/content/node_modules)
set(content_parts ${content_folder}/parts)
if(NOT EXISTS ${content_packages})
    execute_process(COMMAND ${CMAKE_SOURCE_DIR}/tools/setup COMMAND_ERROR_IS_FATAL ANY)
endif()
file(MAKE_DIRECTORY ${content_parts} ${content_folder}/pictures ${content_folder}/fonts)

# The textbooks' Chinese signs. From Debian 13 on, their bold font is called medium.
find_file(chinese_font NAMES LXGWWenKai-Bold.ttf LXGWWenKai-Medium.ttf PATHS /usr/share/fonts/truetype/lxgw-wenkai NO_CACHE REQUIRED)
set_source_files_properties(tools/content/lettering.cpp PROPERTIES COMPILE_DEFINITIONS CHINESE_FONT="${chinese_font}")

file(GLOB tool_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/content/*.cpp)
set(tool_tests ${tool_sources})
list(FILTER tool_tests INCLUDE REGEX "_test\\.cpp$")
list(FILTER tool_sources EXCLUDE REGEX "_test\\.cpp$")
list(FILTER tool_sources EXCLUDE REGEX "main\\.cpp$")
add_library(content_making OBJECT ${tool_sources} games/kit/pinyin.cpp)
target_link_libraries(content_making PUBLIC PkgConfig::YAML PkgConfig::SDL PkgConfig::PNG PkgConfig::AUDIO PkgConfig::SYNTH
                      PkgConfig::FONTS gif flite_cmu_us_slt flite Threads::Threads)
add_executable(content_tool tools/content/main.cpp)
target_link_libraries(content_tool PRIVATE content_making)
add_executable(content_tests ${tool_tests} engine/base/folders.cpp)
target_link_libraries(content_tests PRIVATE content_making GTest::gmock GTest::gtest_main)
if(SANITIZE)    # checked, the tool alone would take longer than all tests
    target_compile_options(content_making PUBLIC -O2 -fno-sanitize=all)
    target_link_options(content_making PUBLIC -fno-sanitize=all)
endif()
include(GoogleTest)
gtest_discover_tests(content_tests DISCOVERY_MODE PRE_TEST PROPERTIES TIMEOUT 300)

# made(STAMPS NAME [ANY_BUILD] COMMAND TOOL ARGUMENT... [INPUTS FILE...] [NAMING FILE...])
# A step whose result all checkouts share (tools/made); its stamp is added to the list STAMPS. The tool writes below
# @/content or @/media, and reads nothing but INPUTS, installed packages, and the made pictures and sounds that the
# files after NAMING name. ANY_BUILD: a tool that was linked anew is no reason to make it again.
function(made stamps name)
    cmake_parse_arguments(PARSE_ARGV 2 arg "ANY_BUILD" "" "COMMAND;INPUTS;NAMING")
    list(POP_FRONT arg_COMMAND tool)
    if(NOT arg_ANY_BUILD)
        list(APPEND arg_INPUTS $<TARGET_FILE:${tool}> ${CMAKE_SOURCE_DIR}/content/package.json)
    endif()
    list(TRANSFORM arg_NAMING PREPEND names: OUTPUT_VARIABLE naming)
    if(arg_NAMING)
        list(APPEND arg_NAMING ${package_stamps} ${content_folder}/pictures.json ${content_folder}/sounds.json)
    endif()
    add_custom_command(OUTPUT ${content_parts}/${name}
        COMMAND ${CMAKE_SOURCE_DIR}/tools/made ${content_parts}/${name} ${arg_INPUTS} ${naming}
                -- $<TARGET_FILE:${tool}> ${arg_COMMAND}
        DEPENDS ${arg_INPUTS} ${arg_NAMING} COMMENT "Making ${name}" VERBATIM)
    set(${stamps} ${${stamps}} ${content_parts}/${name} PARENT_SCOPE)
endfunction()

# Notes what a game or a screen makes for itself: that comes in its package and is not installed with the app.
macro(note_packaged kind)
    cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE inside)
    if(NOT inside MATCHES "^(content|games/kit)/")
        list(APPEND packaged_steps ${content_parts}/${step})
        list(APPEND packaged_folders ${kind}/${group})
    endif()
endmacro()

# One index of all that these steps made.
function(join_indexes index)
    list(TRANSFORM ARGN APPEND .json OUTPUT_VARIABLE parts)
    add_custom_command(OUTPUT ${content_folder}/${index} COMMAND content_tool join ${content_folder}/${index} ${parts}
        DEPENDS ${ARGN} COMMENT "Joining ${index}" VERBATIM)
endfunction()

# Pictures from packages: emoji/NAME and icon/NAME.
foreach(kind emoji icon)
    made(package_stamps pictures-${kind} COMMAND content_tool ${kind} ${content_packages} @/content/pictures/${kind})
endforeach()

# Drawn pictures: shape/NAME for the whole app, GAME/NAME for those of a game. Those in NAME.scenery.yaml may use the
# parts of content/scenery.yaml.
set(pictures "")
set(scenery ${CMAKE_SOURCE_DIR}/content/scenery.yaml)
file(GLOB sources CONFIGURE_DEPENDS content/pictures/*.yaml games/*/*/pictures/* shell/*/*/pictures/*)
foreach(source ${sources})
    cmake_path(GET source FILENAME name)
    cmake_path(GET source PARENT_PATH folder)
    cmake_path(GET folder PARENT_PATH folder)
    cmake_path(GET folder FILENAME group)
    if(group STREQUAL content)
        set(group shape)
    endif()
    set(step pictures-${group}-${name})
    set(drawing ${source})
    if(name MATCHES "\\.scenery\\.yaml$")
        set(drawing ${content_folder}/scenery/${group}-${name})
        add_custom_command(OUTPUT ${drawing}
            COMMAND ${CMAKE_COMMAND} -DFROM=${source} -DSCENERY=${scenery} -DTO=${drawing} -P ${CMAKE_SOURCE_DIR}/cmake/with_scenery.cmake
            DEPENDS ${source} ${scenery} cmake/with_scenery.cmake VERBATIM)
    endif()
    made(pictures ${step} COMMAND content_tool pictures ${drawing} ${group} @/content @/content/parts/${step}.json
         INPUTS ${drawing})
    note_packaged(pictures)
endforeach()
join_indexes(pictures.json ${pictures})

# Sounds: GROUP/NAME from content/sounds/GROUP/, GAME/NAME for those of a game.
set(sounds "")
file(GLOB sources CONFIGURE_DEPENDS content/sounds/*/* games/*/*/sounds/* shell/*/*/sounds/*)
foreach(source ${sources})
    cmake_path(GET source FILENAME name)
    cmake_path(GET source PARENT_PATH folder)
    file(GLOB recordings ${folder}/*.ogg ${folder}/*.wav ${folder}/*.mp3)
    cmake_path(GET folder FILENAME group)
    if(group STREQUAL "sounds")
        cmake_path(GET folder PARENT_PATH folder)
        cmake_path(GET folder FILENAME group)
    endif()
    set(step sounds-${group}-${name})
    made(sounds ${step} COMMAND content_tool sounds ${source} ${group} @/content @/content/parts/${step}.json
         INPUTS ${source} ${recordings})
    note_packaged(sounds)
endforeach()

# What children learn: all of pinyin, the shared word lists, and GAME/NAME for the lists of one game.
made(sounds sounds-pinyin COMMAND content_tool syllables @/content @/content/parts/sounds-pinyin.json)
file(GLOB sources CONFIGURE_DEPENDS content/words/*.yaml games/*/*/words/*.yaml shell/*/*/words/*.yaml)
foreach(source ${sources})
    string(REGEX REPLACE "^.*/([^/]+)/words/(.+)\\.yaml$" "\\1/\\2" list ${source})
    string(REGEX REPLACE "^content/" "" list ${list})
    string(REPLACE / - step words-${list})
    made(sounds ${step} COMMAND content_tool words ${source} ${list} ${content_folder} @/content @/content/parts/${step}.json
         INPUTS ${source} ${CMAKE_SOURCE_DIR}/content/pictures/words.yaml)
    add_custom_command(OUTPUT ${content_parts}/${step} APPEND DEPENDS ${package_stamps} ${content_folder}/pictures.json)
endforeach()
join_indexes(sounds.json ${sounds})

set(media ${CMAKE_BINARY_DIR}/media/VistaCoachPlus)    # what the content server hands out
set(made_media @/media/VistaCoachPlus)

# Bundles: sets of pictures or sounds that the content server hands out, one file each.
add_executable(bundle_tool tools/bundles/main.cpp)
target_link_libraries(bundle_tool PRIVATE engine_base PkgConfig::YAML)
set(bundles "")
file(GLOB sources CONFIGURE_DEPENDS content/bundles/*.yaml)
foreach(source ${sources})
    cmake_path(GET source STEM name)
    made(bundles bundles-${name} COMMAND bundle_tool ${source} ${content_folder} ${made_media} NAMING ${source})
endforeach()

# What else the content server hands out: single files.
set(served "")
file(GLOB sources CONFIGURE_DEPENDS content/served/*.yaml)
foreach(source ${sources})
    cmake_path(GET source STEM name)
    made(served served-${name} COMMAND content_tool served ${source} ${content_folder} ${made_media} NAMING ${source})
endforeach()

# Poems: pictures, narration and timing from one file for each.
add_executable(poem_tool tools/poems/main.cpp)
target_link_libraries(poem_tool PRIVATE content_making)
file(GLOB sources CONFIGURE_DEPENDS content/poems/*.yaml)
foreach(source ${sources})
    cmake_path(GET source STEM name)
    made(served poem-${name} COMMAND poem_tool ${source} ${content_folder} ${made_media} NAMING ${source})
endforeach()

# Puppets: jointed flat figures, as a vector animation for each skin and pose.
add_executable(puppet_tool tools/puppets/main.cpp tools/puppets/lottie.cpp)
target_link_libraries(puppet_tool PRIVATE content_making PkgConfig::LOTTIE)
set(skins ${CMAKE_SOURCE_DIR}/content/bundles/PetPark.yaml)
file(GLOB sources CONFIGURE_DEPENDS content/puppets/*.yaml)
foreach(source ${sources})
    cmake_path(GET source STEM name)
    made(served puppets-${name} COMMAND puppet_tool ${source} ${skins} @/content ${made_media} INPUTS ${source} ${skins})
endforeach()

# Gratings: their table, which the app also has on board, and the animated ones.
file(MAKE_DIRECTORY ${content_folder}/TextAsset/Text ${media}/Resources/TextAsset/Other)
foreach(copy ${content_folder}/TextAsset/Text ${media}/Resources/TextAsset/Other)
    file(CREATE_LINK ${CMAKE_SOURCE_DIR}/content/TextAsset/Text/OldAllRasterData.txt ${copy}/OldAllRasterData.txt SYMBOLIC)
endforeach()
file(CREATE_LINK ${CMAKE_SOURCE_DIR}/content/TextAsset/RasterAnimator ${media}/Resources/TextAsset/RasterAnimator SYMBOLIC)

# The nicknames to choose from, and the agreements, which the settings fetch from another folder than the login.
file(CREATE_LINK ${CMAKE_SOURCE_DIR}/content/TextAsset/Text/ChangeNickname.txt ${content_folder}/TextAsset/Text/ChangeNickname.txt SYMBOLIC)
file(MAKE_DIRECTORY ${media}/TextAsset)
foreach(copy ${media}/TextAsset ${media}/Resources/TextAsset)
    file(CREATE_LINK ${CMAKE_SOURCE_DIR}/content/TextAsset/AgreementPolicy ${copy}/AgreementPolicy SYMBOLIC)
endforeach()

# Themes: one file for each, filled into what they have in common.
add_executable(theme_tool tools/themes/main.cpp engine/base/bundle.cpp)
target_link_libraries(theme_tool PRIVATE content_making)
set(themes "")
set(common ${CMAKE_SOURCE_DIR}/content/themes/common.yaml)
file(GLOB sources CONFIGURE_DEPENDS content/themes/*.yaml)
list(FILTER sources EXCLUDE REGEX "/common.yaml$")
file(GLOB games CONFIGURE_DEPENDS games/*/*/theme.yaml)
foreach(source ${sources})
    cmake_path(GET source STEM name)
    made(themes theme-${name} COMMAND theme_tool ${common} ${source} ${content_folder} ${made_media}
         INPUTS ${common} ${source})
    made(themes theme-backgrounds-${name} COMMAND theme_tool backgrounds ${common} ${source} ${content_folder} ${made_media} ${games}
         INPUTS ${common} ${source} ${games})
endforeach()
foreach(game ${games})
    cmake_path(GET game PARENT_PATH folder)
    cmake_path(GET folder FILENAME name)
    foreach(source ${sources})
        cmake_path(GET source STEM theme)
        made(themes themed-${name}-${theme} COMMAND theme_tool game ${game} ${common} ${content_folder} ${made_media} ${source}
             INPUTS ${common} ${source} NAMING ${game})
    endforeach()
endforeach()
foreach(theme ${themes})
    add_custom_command(OUTPUT ${theme} APPEND DEPENDS ${package_stamps})
endforeach()
add_custom_command(OUTPUT ${content_parts}/themes COMMAND theme_tool list ${media}
    COMMAND ${CMAKE_COMMAND} -E touch ${content_parts}/themes DEPENDS ${themes} VERBATIM)

# Fonts: the first one that has a sign draws it. Those of one name are asked together.
set(fonts "")
function(font name file face)
    get_filename_component(own ${file} NAME)
    file(CREATE_LINK ${file} ${content_folder}/fonts/${own} SYMBOLIC)
    list(APPEND fonts "{\"name\":\"${name}\",\"file\":\"fonts/${own}\",\"face\":${face}}")
    set(fonts ${fonts} PARENT_SCOPE)
endfunction()
font(baloo-2-extrabold ${content_packages}/@expo-google-fonts/baloo-2/800ExtraBold/Baloo2_800ExtraBold.ttf 0)
font(zcool-kuaile ${content_packages}/@expo-google-fonts/zcool-kuaile/400Regular/ZCOOLKuaiLe_400Regular.ttf 0)
font(noto-sans-cjk /usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc 2)   # face 2: simplified Chinese
font(textbook /usr/share/fonts/truetype/andika/Andika-Bold.ttf 0)
font(textbook ${chinese_font} 0)
font(noto-emoji ${content_packages}/@expo-google-fonts/noto-emoji/700Bold/NotoEmoji_700Bold.ttf 0)   # in nicknames and messages
string(REPLACE ";" ",\n" fonts "${fonts}")
file(CONFIGURE OUTPUT ${content_folder}/fonts.json CONTENT "[\n${fonts}\n]\n")

add_custom_target(content ALL DEPENDS ${package_stamps} ${content_folder}/pictures.json ${content_folder}/sounds.json ${bundles} ${served} ${content_parts}/themes)
