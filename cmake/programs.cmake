# The app, and the tool that looks at its scenes.
function(app_program name)
    add_executable(${name} ${ARGN})
    target_link_libraries(${name} PRIVATE ${all_objects})
    use_precompiled(${name} engine)
    add_dependencies(${name} ${all_modules} packages)
    set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR})
endfunction()
add_library(scene_tools OBJECT app/check.cpp app/script.cpp app/stage.cpp)
use_precompiled(scene_tools engine)
app_program(app app/main.cpp)
app_program(look app/look.cpp)
target_link_libraries(look PRIVATE scene_tools)
target_link_libraries(tests PRIVATE scene_tools)
app_program(play app/play.cpp)
target_link_libraries(play PRIVATE scene_tools)

# A mistake in a scene never waits for a player.
add_custom_target(check-scenes ALL COMMAND look --check COMMENT "Checking scenes" VERBATIM)
