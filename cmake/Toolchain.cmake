option(BUILD_TESTING "Build the tests" ON)
set(REELHARBOR_SANITIZE "" CACHE STRING "Sanitizers to build with, as in -fsanitize=")

find_program(CCACHE ccache)
if(CCACHE)
  # Whichever folder the project is in, and with precompiled headers as well.
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
    CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()

add_compile_options(-Wall -Wextra -Wno-unused-parameter)
# Assertions name their file as the project does, not as this machine does.
add_compile_options(-fmacro-prefix-map=${CMAKE_SOURCE_DIR}/= -fmacro-prefix-map=../../=)
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  # The sanitizers' checks make GCC warn of values that are never read.
  add_compile_options(-Wno-maybe-uninitialized -Wno-stringop-overflow)
  # Optimising, it takes the assignment of a short text to a string for an overlapping copy.
  add_compile_options($<$<CONFIG:RelWithDebInfo>:-Wno-restrict>)
  # It takes the files of a room for headers.
  add_compile_options(-Wno-subobject-linkage)
  # Event handlers are kept without their types and cast back before the call.
  add_compile_options(-Wno-cast-function-type)
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

if(REELHARBOR_SANITIZE)
  add_compile_options(-fsanitize=${REELHARBOR_SANITIZE} -fno-omit-frame-pointer -fno-sanitize-recover=all)
  add_link_options(-fsanitize=${REELHARBOR_SANITIZE})
  # The library checks its own indices and iterators as well.
  add_compile_definitions(_GLIBCXX_ASSERTIONS)
endif()
