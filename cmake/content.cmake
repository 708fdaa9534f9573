# Pictures and sounds, made from their descriptions into build/content/. See content/README.md.
set(content_folder ${CMAKE_BINARY_DIR}/content)
set(content_packages ${CMAKE_SOURCE_DIR}/content/node_modules)
set(content_parts ${content_folder}/parts)
if(NOT EXISTS ${content_packages})
    execute_process(COMMAND ${CMAKE_SOURCE_DIR}/tools/setup COMMAND_ERROR_IS_FATAL ANY)
endif()
file(MAKE_DIRECTORY ${content_parts} ${content_folder}/pictures ${content_folder}/fonts)

file(GLOB tool_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/content/*.cpp)
set(tool_tests ${tool_sources})
list(FILTER tool_tests INCLUDE REGEX "_test\\.cpp$")
list(FILTER tool_sources EXCLUDE REGEX "_test\\.cpp$")
list(FILTER tool_sources EXCLUDE REGEX "main\\.cpp$")
add_library(content_making OBJECT ${tool_sources})
target_link_libraries(content_making PUBLIC PkgConfig::YAML PkgConfig::SDL PkgConfig::PNG PkgConfig::AUDIO PkgConfig::SYNTH gif Threads::Threads)
add_executable(content_tool tools/content/main.cpp)
target_link_libraries(content_tool PRIVATE content_making)
add_executable(content_tests ${tool_tests})
target_link_libraries(content_tests PRIVATE content_making GTest::gmock GTest::gtest_main)
if(SANITIZE)    # checked, the tool alone would take longer than all tests
    target_compile_options(content_making PUBLIC -O2 -fno-sanitize=all)
    target_link_options(content_making PUBLIC -fno-sanitize=all)
endif()
include(GoogleTest)
gtest_discover_tests(content_tests DISCOVERY_MODE PRE_TEST PROPERTIES TIMEOUT 300)

# Pictures from packages: emoji/NAME and icon/NAME.
set(package_stamps "")
foreach(kind emoji icon)
    add_custom_command(OUTPUT ${content_parts}/${kind}
        COMMAND content_tool ${kind} ${content_packages} ${content_folder}/pictures/${kind}
        COMMAND ${CMAKE_COMMAND} -E touch ${content_parts}/${kind}
        DEPENDS content_tool ${content_packages}/.package-lock.json COMMENT "Making pictures ${kind}" VERBATIM)
    list(APPEND package_stamps ${content_parts}/${kind})
endforeach()

# Drawn pictures: shape/NAME for the whole app, GAME/NAME for those of a game.
set(pictures "")
file(GLOB sources CONFIGURE_DEPENDS content/pictures/*.yaml games/*/*/pictures/* shell/*/*/pictures/*)
foreach(source ${sources})
    cmake_path(GET source FILENAME name)
    cmake_path(GET source PARENT_PATH folder)
    cmake_path(GET folder PARENT_PATH folder)
    cmake_path(GET folder FILENAME group)
    if(group STREQUAL content)
        set(group shape)
    endif()
    set(index ${content_parts}/pictures-${group}-${name}.json)
    add_custom_command(OUTPUT ${index} COMMAND content_tool pictures ${source} ${group} ${content_folder} ${index}
        DEPENDS content_tool ${source} COMMENT "Making pictures ${group}/${name}" VERBATIM)
    list(APPEND pictures ${index})
endforeach()
add_custom_command(OUTPUT ${content_folder}/pictures.json
    COMMAND content_tool join ${content_folder}/pictures.json ${pictures} DEPENDS ${pictures} VERBATIM)

# Sounds: GROUP/NAME from content/sounds/GROUP/, GAME/NAME for those of a game.
set(sounds "")
file(GLOB sources CONFIGURE_DEPENDS content/sounds/*/* games/*/*/sounds/* shell/*/*/sounds/*)
foreach(source ${sources})
    cmake_path(GET source FILENAME name)
    cmake_path(GET source PARENT_PATH folder)
    file(GLOB recordings ${folder}/*.ogg ${folder}/*.wav ${folder}/*.mp3)
    cmake_path(GET folder FILENAME group)
    if(group STREQUAL sounds)
        cmake_path(GET folder PARENT_PATH folder)
        cmake_path(GET folder FILENAME group)
    endif()
    set(index ${content_parts}/sounds-${group}-${name}.json)
    add_custom_command(OUTPUT ${index} COMMAND content_tool sounds ${source} ${group} ${content_folder} ${index}
        DEPENDS content_tool ${source} ${recordings} COMMENT "Making sounds ${group}/${name}" VERBATIM)
    list(APPEND sounds ${index})
endforeach()
add_custom_command(OUTPUT ${content_folder}/sounds.json
    COMMAND content_tool join ${content_folder}/sounds.json ${sounds} DEPENDS ${sounds} VERBATIM)

set(media ${CMAKE_BINARY_DIR}/media/VistaCoachPlus)    # what the content server hands out

# Bundles: sets of pictures or sounds that the content server hands out, one file each.
add_executable(bundle_tool tools/bundles/main.cpp)
target_link_libraries(bundle_tool PRIVATE engine_base PkgConfig::YAML)
set(bundles "")
file(GLOB sources CONFIGURE_DEPENDS content/bundles/*.yaml)
foreach(source ${sources})
    cmake_path(GET source STEM name)
    add_custom_command(OUTPUT ${content_parts}/bundles-${name}
        COMMAND bundle_tool ${source} ${content_folder} ${media}
        COMMAND ${CMAKE_COMMAND} -E touch ${content_parts}/bundles-${name}
        DEPENDS bundle_tool ${source} ${package_stamps} ${content_folder}/pictures.json ${content_folder}/sounds.json
        COMMENT "Making bundles ${name}" VERBATIM)
    list(APPEND bundles ${content_parts}/bundles-${name})
endforeach()

# What else the content server hands out: single files, and a cover for each scene.
set(served ${content_parts}/covers)
file(GLOB sources CONFIGURE_DEPENDS content/served/*.yaml)
foreach(source ${sources})
    cmake_path(GET source STEM name)
    add_custom_command(OUTPUT ${content_parts}/served-${name}
        COMMAND content_tool served ${source} ${content_folder} ${media}
        COMMAND ${CMAKE_COMMAND} -E touch ${content_parts}/served-${name}
        DEPENDS content_tool ${source} ${package_stamps} ${content_folder}/pictures.json ${content_folder}/sounds.json
        COMMENT "Making files ${name}" VERBATIM)
    list(APPEND served ${content_parts}/served-${name})
endforeach()
file(GLOB_RECURSE scenes CONFIGURE_DEPENDS games/*.scene)
file(GLOB_RECURSE tables CONFIGURE_DEPENDS games/scenes.tsv)
add_custom_command(OUTPUT ${content_parts}/covers
    COMMAND content_tool covers ${content_folder} ${media}/Texture/Cover ${tables}
    COMMAND ${CMAKE_COMMAND} -E touch ${content_parts}/covers
    DEPENDS content_tool ${scenes} ${tables} ${package_stamps} ${content_folder}/pictures.json
    COMMENT "Making covers" VERBATIM)

# Gratings: their table, which the app also has on board, and the animated ones.
file(MAKE_DIRECTORY ${content_folder}/TextAsset/Text ${media}/Resources/TextAsset/Other)
foreach(copy ${content_folder}/TextAsset/Text ${media}/Resources/TextAsset/Other)
    file(CREATE_LINK ${CMAKE_SOURCE_DIR}/content/TextAsset/Text/OldAllRasterData.txt ${copy}/OldAllRasterData.txt SYMBOLIC)
endforeach()
file(CREATE_LINK ${CMAKE_SOURCE_DIR}/content/TextAsset/RasterAnimator ${media}/Resources/TextAsset/RasterAnimator SYMBOLIC)

# Themes: one file for each, filled into what they have in common.
add_executable(theme_tool tools/themes/main.cpp engine/base/bundle.cpp)
target_link_libraries(theme_tool PRIVATE content_making)
set(themes "")
file(GLOB sources CONFIGURE_DEPENDS content/themes/*.yaml)
list(FILTER sources EXCLUDE REGEX "/common.yaml$")
foreach(source ${sources})
    cmake_path(GET source STEM name)
    add_custom_command(OUTPUT ${content_parts}/theme-${name}
        COMMAND theme_tool ${CMAKE_SOURCE_DIR}/content/themes/common.yaml ${source} ${content_folder} ${media}
        COMMAND ${CMAKE_COMMAND} -E touch ${content_parts}/theme-${name}
        DEPENDS theme_tool ${source} content/themes/common.yaml ${package_stamps} COMMENT "Making theme ${name}" VERBATIM)
    list(APPEND themes ${content_parts}/theme-${name})
endforeach()
add_custom_command(OUTPUT ${content_parts}/themes COMMAND theme_tool list ${media}
    COMMAND ${CMAKE_COMMAND} -E touch ${content_parts}/themes DEPENDS ${themes} VERBATIM)

# Fonts: the first one that has a sign draws it.
set(fonts "")
function(font name file face)
    get_filename_component(type ${file} EXT)
    file(CREATE_LINK ${file} ${content_folder}/fonts/${name}${type} SYMBOLIC)
    list(APPEND fonts "{\"name\":\"${name}\",\"file\":\"fonts/${name}${type}\",\"face\":${face}}")
    set(fonts ${fonts} PARENT_SCOPE)
endfunction()
font(baloo-2-extrabold ${content_packages}/@expo-google-fonts/baloo-2/800ExtraBold/Baloo2_800ExtraBold.ttf 0)
font(zcool-kuaile ${content_packages}/@expo-google-fonts/zcool-kuaile/400Regular/ZCOOLKuaiLe_400Regular.ttf 0)
font(noto-sans-cjk /usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc 2)   # face 2: simplified Chinese
string(REPLACE ";" ",\n" fonts "${fonts}")
file(CONFIGURE OUTPUT ${content_folder}/fonts.json CONTENT "[\n${fonts}\n]\n")

add_custom_target(content ALL DEPENDS ${package_stamps} ${content_folder}/pictures.json ${content_folder}/sounds.json ${bundles} ${served} ${content_parts}/themes)
