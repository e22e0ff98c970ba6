# The message layer by itself, without frames and scripts: few enough files to be built again for another sanitizer.
file(GLOB MESSAGE_LAYER_SOURCES CONFIGURE_DEPENDS
  ${CMAKE_SOURCE_DIR}/Classes/events/*.cpp
  ${CMAKE_SOURCE_DIR}/Classes/net/*.cpp
  ${CMAKE_SOURCE_DIR}/Classes/utils/Stream*.cpp
  ${CMAKE_SOURCE_DIR}/Classes/utils/Utf8.cpp)
list(REMOVE_ITEM MESSAGE_LAYER_SOURCES ${CMAKE_SOURCE_DIR}/Classes/net/ScheduleProxy.cpp)
list(APPEND MESSAGE_LAYER_SOURCES
  ${CMAKE_SOURCE_DIR}/Classes/platform/LogUtil.cpp
  ${CMAKE_SOURCE_DIR}/Classes/platform/Mutex_Android.cpp
  ${CMAKE_SOURCE_DIR}/Classes/platform/ThreadUtil.cpp
  ${CMAKE_SOURCE_DIR}/engine/base/Log.cpp
  ${CMAKE_SOURCE_DIR}/fuzz/NoFrames.cpp)

# The transport's tests run a second time, under the thread sanitizer, in a build of their own.
function(add_thread_tests)
  if(REELHARBOR_SANITIZE STREQUAL "thread")
    add_executable(transport_threads EXCLUDE_FROM_ALL
      ${CMAKE_SOURCE_DIR}/tests/net/TransportTest.cpp
      ${CMAKE_SOURCE_DIR}/server/Connection.cpp
      ${CMAKE_SOURCE_DIR}/server/MessageServer.cpp
      ${MESSAGE_LAYER_SOURCES})
    target_include_directories(transport_threads PRIVATE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/Classes)
    target_link_libraries(transport_threads PRIVATE GTest::gmock_main Threads::Threads)
  else()
    add_test(NAME threads WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMAND sh -c
      "cmake --preset threads > /dev/null && cmake --build --preset threads --target transport_threads && build/threads/bin/transport_threads")
    set_tests_properties(threads PROPERTIES TIMEOUT 600)
  endif()
endfunction()
