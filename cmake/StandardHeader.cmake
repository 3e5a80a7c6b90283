# Compiles cmake/std.h, and the headers of the ground that nearly every file reads, once for all work trees: a third of
# each file's time. They are copied beside the result, and that copy is what every file includes, so that all trees
# share it. The folder's name is a hash of its text, the compiler and the flags: whoever changes one of these headers or a
# flag gets a new one, and the compiler cache keeps hitting.
set(ground
  base/Culture base/DateTime base/Decimal base/Enum base/Event base/Format base/Log base/Math base/Param base/Ref
  data/Field data/Json motion/Curve motion/Tween scene/Component scene/Object scene/Rectangle scene/Routine scene/World)

# marquell_compile(TARGET FLAGS): its files take these flags and their standard header.
function(marquell_compile target flags)
  file(READ ${CMAKE_SOURCE_DIR}/cmake/std.h text)
  string(APPEND text "#include <fmt/format.h>\n")
  set(headers engine/Rooms.h)
  foreach(name ${ground})
    list(APPEND headers engine/${name}.h)
    string(APPEND text "#include \"engine/${name}.h\"\n")
  endforeach()
  set(all "${text}|${flags}|${CMAKE_CXX_COMPILER}|${CMAKE_CXX_COMPILER_VERSION}")
  foreach(header ${headers})
    file(SHA1 ${CMAKE_SOURCE_DIR}/src/${header} hash)
    string(APPEND all "|${hash}")
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${header})
  endforeach()
  string(SHA1 hash "${all}")
  string(SUBSTRING ${hash} 0 16 hash)
  set(folder "$ENV{HOME}/.cache/marquell/${hash}")
  if(NOT EXISTS ${folder}/std.h.pch)
    file(MAKE_DIRECTORY ${folder})
    file(LOCK ${folder} DIRECTORY GUARD FUNCTION)
    if(NOT EXISTS ${folder}/std.h.pch)
      foreach(header ${headers})
        configure_file(${CMAKE_SOURCE_DIR}/src/${header} ${folder}/${header} COPYONLY)
      endforeach()
      file(WRITE ${folder}/std.h "${text}")
      separate_arguments(arguments UNIX_COMMAND "${flags}")
      execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${arguments} -I${folder} -fpch-instantiate-templates -x c++-header
                              -Xclang -fno-pch-timestamp ${folder}/std.h -o ${folder}/std.h.part
                      RESULT_VARIABLE failed ERROR_VARIABLE errors)
      if(failed)
        message(FATAL_ERROR "The standard header does not compile:\n${errors}")
      endif()
      file(RENAME ${folder}/std.h.part ${folder}/std.h.pch)
    endif()
  endif()
  separate_arguments(options UNIX_COMMAND "${flags}")
  target_compile_options(${target} PRIVATE ${options} "SHELL:-include ${folder}/std.h")
  target_include_directories(${target} BEFORE PRIVATE ${folder})
endfunction()
