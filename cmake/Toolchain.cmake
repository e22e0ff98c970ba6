option(BUILD_TESTING "Build the tests" ON)
set(REELHARBOR_SANITIZE "" CACHE STRING "Sanitizers to build with, as in -fsanitize=")

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CCACHE})
endif()

add_compile_options(-Wall -Wextra -Wno-unused-parameter)
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  # The sanitizers' checks make GCC warn of values that are never read.
  add_compile_options(-Wno-maybe-uninitialized -Wno-stringop-overflow)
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
endif()
