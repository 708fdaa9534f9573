# The app, and the tool that looks at its scenes.
function(app_program name)
    add_executable(${name} ${ARGN})
    target_link_libraries(${name} PRIVATE ${all_objects})
    use_precompiled(${name} engine)
    add_dependencies(${name} ${all_modules})
    set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR})
endfunction()
app_program(app app/main.cpp)
app_program(look app/look.cpp app/script.cpp)
app_program(play app/play.cpp)

# A mistake in a scene never waits for a player.
file(GLOB_RECURSE scene_files CONFIGURE_DEPENDS content/*.template content/*.data host/*.template
     shell/*.scene shell/*.template shell/*.data games/*.scene games/*.template games/*.data)
add_custom_command(OUTPUT ${CMAKE_BINARY_DIR}/scenes-checked
    COMMAND look --check
    COMMAND ${CMAKE_COMMAND} -E touch ${CMAKE_BINARY_DIR}/scenes-checked
    DEPENDS look content ${scene_files} COMMENT "Checking scenes" VERBATIM)
add_custom_target(check-scenes ALL DEPENDS ${CMAKE_BINARY_DIR}/scenes-checked)
