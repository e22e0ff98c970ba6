find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
# Its headers are all that is needed. Asked for nothing, it wants the windowing library, which a headless Java lacks.
find_package(JNI REQUIRED COMPONENTS JVM)

pkg_check_modules(GAME REQUIRED IMPORTED_TARGET
  sdl2 SDL2_image SDL2_ttf glesv2 egl lua5.1 zlib libcurl libcrypto jsoncpp tinyxml)

find_library(PHYSFS_LIBRARY physfs REQUIRED)
find_library(PNG_LIBRARY png REQUIRED)
find_library(SNDFILE_LIBRARY sndfile REQUIRED)
find_library(TOLUA_LIBRARY tolua++5.1 REQUIRED)

add_library(game_dependencies INTERFACE)
target_link_libraries(game_dependencies INTERFACE
  PkgConfig::GAME ${PHYSFS_LIBRARY} ${PNG_LIBRARY} ${SNDFILE_LIBRARY} ${TOLUA_LIBRARY} Threads::Threads ${CMAKE_DL_LIBS})
target_include_directories(game_dependencies SYSTEM INTERFACE ${JNI_INCLUDE_DIRS})
target_include_directories(game_dependencies INTERFACE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/Classes)
target_compile_definitions(game_dependencies INTERFACE TIXML_USE_STL)

# For the sample server and the tests. Its flags must be those it was built with, which only pkg-config knows.
pkg_check_modules(HTTPLIB REQUIRED IMPORTED_TARGET cpp-httplib)

# Headers that nearly every unit reads, and nobody here changes, are compiled once.
function(add_precompiled_headers name)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/rooms/nothing.cpp CONTENT "")
  add_library(${name} OBJECT ${CMAKE_BINARY_DIR}/rooms/nothing.cpp)
  target_link_libraries(${name} PUBLIC game_dependencies)
  target_precompile_headers(${name} PRIVATE <algorithm> <array> <chrono> <cmath> <deque> <filesystem> <functional> <map>
    <memory> <mutex> <optional> <random> <set> <sstream> <string> <thread> <unordered_map> <vector> ${ARGN})
endfunction()
add_precompiled_headers(standard_headers)
