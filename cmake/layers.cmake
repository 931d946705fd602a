# A folder below src/ becomes a library. Its sources can include headers of their own folder and of
# the libraries that it uses, and of no others: each has an include directory that holds a link to
# just its folder.
function(add_folder name type)
  set(visible ${CMAKE_BINARY_DIR}/include/${name})
  file(MAKE_DIRECTORY ${visible})
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/src/${name} ${visible}/${name} SYMBOLIC)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS src/${name}/*.cpp)
  add_library(${name} ${type} ${sources})
  target_include_directories(${name} PUBLIC ${visible})
  target_link_libraries(${name} PUBLIC ${ARGN})
endfunction()

# A layer is named with the libraries that it uses.
function(add_layer name)
  add_folder(${name} STATIC ${ARGN})
  if(EXISTS ${CMAKE_SOURCE_DIR}/cmake/${name}_precompiled.h)
    # By a path that is the same in every clone, or the compiler cache mixes them up.
    file(CREATE_LINK ${CMAKE_SOURCE_DIR}/cmake/${name}_precompiled.h
         ${CMAKE_BINARY_DIR}/include/${name}/${name}_precompiled.h SYMBOLIC)
    target_precompile_headers(${name} PRIVATE <${name}_precompiled.h>)
  endif()
endfunction()

# The folders of the game are one library, but each sees only those named before it.
function(add_game)
  set(below foundation rules)
  add_library(game STATIC)
  foreach(folder ${ARGN})
    add_folder(${folder} OBJECT ${below})
    target_precompile_headers(${folder} REUSE_FROM foundation)
    target_link_libraries(game PUBLIC ${folder})
    set(below ${folder})
  endforeach()
endfunction()
