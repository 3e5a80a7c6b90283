# cmake/std.h is precompiled once for each set of flags, and every target with these flags reuses it: that saves a third of
# each file's time. All work trees share the compiler's cache, which knows the precompiled header by a checksum of what it
# was made from, since the compiled files themselves differ from tree to tree.
set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -include <PCH_HEADER>)  # the one form in which the cache makes its path relative
set(found ${CMAKE_SOURCE_DIR}/cmake/std.h)
set(headers "")
while(found)  # with every header of the source tree that they include
  list(POP_FRONT found header)
  list(APPEND headers ${header})
  file(STRINGS ${header} lines REGEX "^#include \"")
  foreach(line ${lines})
    string(REGEX REPLACE "^#include \"([^\"]*)\".*" "${CMAKE_SOURCE_DIR}/src/\\1" included "${line}")
    if(NOT included IN_LIST headers AND NOT included IN_LIST found)
      list(APPEND found ${included})
    endif()
  endforeach()
endwhile()
set(standard_text "")
foreach(header ${headers})
  file(SHA1 ${header} hash)
  string(APPEND standard_text "${hash} ")
endforeach()
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${headers})

# marquell_standard(NAME FLAGS): a target whose precompiled header fits these flags.
function(marquell_standard name flags)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/${name}.cpp CONTENT "")
  add_library(${name} OBJECT ${CMAKE_BINARY_DIR}/${name}.cpp)
  separate_arguments(options UNIX_COMMAND "${flags}")
  target_compile_options(${name} PUBLIC ${options})
  target_precompile_headers(${name} PRIVATE ${CMAKE_SOURCE_DIR}/cmake/std.h)
  set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER "")  # its paths are this tree's own
  string(SHA1 sum "${standard_text}|${flags}|${CMAKE_CXX_COMPILER}|${CMAKE_CXX_COMPILER_VERSION}")
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch.sum CONTENT ${sum})
endfunction()

# marquell_compile(TARGET NAME): its files take the flags and the precompiled header of marquell_standard(NAME …).
function(marquell_compile target name)
  target_compile_options(${target} PRIVATE $<TARGET_PROPERTY:${name},INTERFACE_COMPILE_OPTIONS>)
  target_precompile_headers(${target} REUSE_FROM ${name})
endfunction()
