# cmake --install build --prefix DIR: bin/eyes and bin/eyes-server, and in lib/eyes/ real copies of all they need.
# The games are there as the server's packages only.
install(PROGRAMS $<TARGET_FILE:app> DESTINATION bin RENAME eyes)
install(PROGRAMS $<TARGET_FILE:local-server> DESTINATION bin RENAME eyes-server)
install(TARGETS look ${all_modules} DESTINATION lib/eyes)
install(FILES CREDITS.md DESTINATION lib/eyes)

foreach(kind pictures sounds)
    set(steps ${${kind}})
    list(REMOVE_ITEM steps ${packaged_steps})
    join_indexes(parts/on-board-${kind}.json ${steps})
    list(APPEND on_board_indexes ${content_folder}/parts/on-board-${kind}.json)
endforeach()
add_custom_target(on-board-indexes ALL DEPENDS ${on_board_indexes})
add_dependencies(on-board-indexes content)

list(REMOVE_DUPLICATES packaged_folders)
configure_file(cmake/install_content.cmake.in install_content.cmake @ONLY)
install(SCRIPT ${CMAKE_BINARY_DIR}/install_content.cmake)
