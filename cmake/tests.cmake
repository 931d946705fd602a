include(GoogleTest)
enable_testing()

# Tests of screens wait for the game, not for themselves.
if(NOT SANITIZE)
  set(QUICKLY_COMPILED -O0)
endif()

# What tests share.
function(add_test_support name folder)
  file(GLOB sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PUBLIC ${ARGN})
  target_compile_options(${name} PRIVATE ${QUICKLY_COMPILED})
  target_precompile_headers(${name} PRIVATE <cmake/${name}_precompiled.h>)
endfunction()
add_test_support(test_support tests/support engine GTest::gmock)
add_test_support(game_test_support tests/support/game test_support game serving)

# The tests of a folder become one program, <folder>_test. They may include "tests/...", and are
# compiled LIKE another target, with its precompiled headers.
function(add_folder_tests folder)
  cmake_parse_arguments(TEST "" "LIKE" "LIBS" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/${folder}/*.cpp)
  add_executable(${folder}_test ${sources})
  target_include_directories(${folder}_test PRIVATE ${CMAKE_SOURCE_DIR})
  link_program(${folder}_test ${TEST_LIBS} GTest::gmock GTest::gtest_main)
  if(TEST_LIKE)
    target_compile_options(${folder}_test PRIVATE $<TARGET_PROPERTY:${TEST_LIKE},COMPILE_OPTIONS>)
    target_precompile_headers(${folder}_test REUSE_FROM ${TEST_LIKE})
  endif()
  gtest_discover_tests(${folder}_test DISCOVERY_MODE PRE_TEST WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
                       PROPERTIES TIMEOUT 600)
endfunction()
add_folder_tests(wire LIKE wire LIBS wire)
target_compile_options(wire_test PRIVATE -O1)  # built sooner
add_folder_tests(rules LIBS rules)
add_folder_tests(engine LIKE test_support LIBS test_support)
add_folder_tests(server LIKE serving LIBS test_support serving)
foreach(folder screens foundation ${GAME_FOLDERS} days robot)
  if(EXISTS ${CMAKE_SOURCE_DIR}/tests/${folder})
    add_folder_tests(${folder} LIKE game_test_support LIBS game_test_support examples)
    # Many talk to a server, in the same process or beside it.
    add_dependencies(${folder}_test server)
  endif()
endforeach()

# bench/<name>.cpp becomes bench_<name>.
function(add_bench name)
  add_executable(bench_${name} bench/${name}.cpp)
  target_include_directories(bench_${name} PRIVATE ${CMAKE_SOURCE_DIR})
  target_compile_options(bench_${name} PRIVATE ${FAST})
  link_program(bench_${name} ${ARGN} benchmark::benchmark)
endfunction()
foreach(layer wire rules engine)
  add_bench(${layer} ${layer})
endforeach()
foreach(subject net clubs dice screens social table)
  add_bench(${subject} game examples test_support)
endforeach()
