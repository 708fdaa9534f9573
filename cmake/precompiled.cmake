# Headers that are compiled once for many files. They are named relative to the build folder and summed up by their
# text, so that commands and cache entries are the same in every checkout.
separate_arguments(release_flags UNIX_COMMAND "${CMAKE_CXX_FLAGS_RELEASE}")
set(pch_command ${CMAKE_CXX_COMPILER} -std=c++20 ${release_flags} ${app_options} -I${CMAKE_SOURCE_DIR} -x c++-header)
function(precompile name header)
    set(source ${CMAKE_SOURCE_DIR}/${header})
    add_custom_command(OUTPUT ${CMAKE_BINARY_DIR}/${name}.pch
        COMMAND ${pch_command} -fpch-instantiate-templates -Xclang -emit-pch -MD -MF ${name}.pch.d -MT ${name}.pch -o ${name}.pch -c ${source}
        COMMAND ${pch_command} -E -P ${source} | sha1sum > ${name}.pch.sum
        DEPENDS ${source} DEPFILE ${name}.pch.d WORKING_DIRECTORY ${CMAKE_BINARY_DIR}
        COMMENT "Precompiling ${header}")
    add_custom_target(precompiled_${name} DEPENDS ${CMAKE_BINARY_DIR}/${name}.pch)
endfunction()
precompile(engine engine/world/pch.h)
precompile(app app/pch.h)   # for screens and games

function(use_precompiled target name)
    add_dependencies(${target} precompiled_${name})
    target_compile_options(${target} PRIVATE "SHELL:-include-pch ${name}.pch")
endfunction()
