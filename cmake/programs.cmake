# Only layouts name most components, and the server's files register their handlers by themselves: a
# program that links the game or the server leaves nothing of them out.
function(link_program program)
  target_link_libraries(${program} PRIVATE ${ARGN})
  set_property(TARGET ${program} PROPERTY
               LINK_LIBRARY_OVERRIDE "WHOLE_ARCHIVE,game,foundation,serving")
endfunction()

# programs/<name>.cpp becomes <name>.
function(add_program name)
  add_executable(${name} programs/${name}.cpp)
  link_program(${name} ${ARGN})
endfunction()

file(GLOB_RECURSE server_sources CONFIGURE_DEPENDS server/*.cpp)
add_library(serving STATIC ${server_sources})
target_include_directories(serving PUBLIC ${CMAKE_SOURCE_DIR})
target_link_libraries(serving PUBLIC engine wire rules)
target_precompile_headers(serving PRIVATE <cmake/serving_precompiled.h>)

# Screens with believable data, for pictures and tests.
file(GLOB example_sources CONFIGURE_DEPENDS examples/*.cpp)
add_library(examples OBJECT ${example_sources})
target_include_directories(examples PUBLIC ${CMAKE_SOURCE_DIR})
target_link_libraries(examples PUBLIC game)
target_precompile_headers(examples REUSE_FROM foundation)

add_program(pawnhall game)
add_program(server serving)
add_program(picture game examples)
add_program(pack_bundles engine)
