# Compiles cmake/std.h once for all work trees. The folder's name is a hash of its text, the compiler and the flags,
# so a changed flag makes a new one and the compiler cache keeps hitting.
function(marquell_standard_header flags)
  file(READ ${CMAKE_SOURCE_DIR}/cmake/std.h text)
  string(SHA1 hash "${text}|${flags}|${CMAKE_CXX_COMPILER}|${CMAKE_CXX_COMPILER_VERSION}")
  string(SUBSTRING ${hash} 0 16 hash)
  set(folder "$ENV{HOME}/.cache/marquell/${hash}")
  if(NOT EXISTS ${folder}/std.h.pch)
    file(MAKE_DIRECTORY ${folder})
    file(LOCK ${folder} DIRECTORY GUARD FUNCTION)
    if(NOT EXISTS ${folder}/std.h.pch)
      file(WRITE ${folder}/std.h "${text}")
      separate_arguments(arguments UNIX_COMMAND "${flags}")
      execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${arguments} -x c++-header -Xclang -fno-pch-timestamp
                              ${folder}/std.h -o ${folder}/std.h.part
                      RESULT_VARIABLE failed ERROR_VARIABLE errors)
      if(failed)
        message(FATAL_ERROR "The standard header does not compile:\n${errors}")
      endif()
      file(RENAME ${folder}/std.h.part ${folder}/std.h.pch)
    endif()
  endif()
  add_compile_options("SHELL:-include ${folder}/std.h")
endfunction()
