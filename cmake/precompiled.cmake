# Headers that are compiled once for many files. A precompiled header holds its checkout's paths, so each checkout makes
# its own, in a few seconds. The compile cache knows it by the sum of its text, which is the same everywhere.
# Debian's own headers keep their old dates when they are updated. The lists of its packages' files don't.
file(GLOB packaged_headers CONFIGURE_DEPENDS /var/lib/dpkg/info/*-dev*.list)
separate_arguments(release_flags UNIX_COMMAND "${CMAKE_CXX_FLAGS_RELEASE}")
function(precompile name header)
    set(source ${CMAKE_SOURCE_DIR}/${header})
    set(made ${CMAKE_BINARY_DIR}/${name}.pch)  # whole, or the server's folder would be taken for its home
    set(compile ${CMAKE_CXX_COMPILER} -std=c++20 ${release_flags} ${app_options} ${ARGN} -I${CMAKE_SOURCE_DIR} -x c++-header)
    add_custom_command(OUTPUT ${made}
        COMMAND ${compile} -fpch-instantiate-templates -Xclang -emit-pch -MD -MF ${made}.d -MQ ${made} -o ${made} -c ${source}
        COMMAND ${compile} -E -P ${source} | sha1sum > ${made}.sum
        DEPENDS ${source} ${packaged_headers} DEPFILE ${made}.d WORKING_DIRECTORY ${CMAKE_BINARY_DIR}
        COMMENT "Precompiling ${header}")
    add_custom_target(precompiled_${name} DEPENDS ${made})
    set(${name}_pch_options ${ARGN} "SHELL:-include-pch ${name}.pch" PARENT_SCOPE)
endfunction()
precompile(engine engine/world/pch.h)
precompile(app app/pch.h)              # for screens and games
precompile(test app/test_pch.h -O0 -DGTEST_HAS_PTHREAD=1)  # optimising a test takes far longer than running it

function(use_precompiled target name)
    add_dependencies(${target} precompiled_${name})
    target_compile_options(${target} PRIVATE ${${name}_pch_options})
endfunction()
