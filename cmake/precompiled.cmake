# engine/world/pch.h, compiled once for all. It is named relative to the build folder and summed up by its text,
# so that commands and cache entries are the same in every checkout.
separate_arguments(release_flags UNIX_COMMAND "${CMAKE_CXX_FLAGS_RELEASE}")
set(pch_command ${CMAKE_CXX_COMPILER} -std=c++20 ${release_flags} ${app_options} -I${CMAKE_SOURCE_DIR} -x c++-header)
set(pch_source ${CMAKE_SOURCE_DIR}/engine/world/pch.h)
add_custom_command(OUTPUT ${CMAKE_BINARY_DIR}/app.pch
    COMMAND ${pch_command} -fpch-instantiate-templates -Xclang -emit-pch -MD -MF app.pch.d -MT app.pch -o app.pch -c ${pch_source}
    COMMAND ${pch_command} -E -P ${pch_source} | sha1sum > app.pch.sum
    DEPENDS ${pch_source} DEPFILE app.pch.d WORKING_DIRECTORY ${CMAKE_BINARY_DIR}
    COMMENT "Precompiling the engine's headers")
add_custom_target(precompiled DEPENDS ${CMAKE_BINARY_DIR}/app.pch)

function(use_precompiled target)
    add_dependencies(${target} precompiled)
    target_compile_options(${target} PRIVATE "SHELL:-include-pch app.pch")
endfunction()
