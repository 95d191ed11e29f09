# The client is one library. Each area adds its sources to it and brings its own test program.

find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
include(GoogleTest)
enable_testing()

add_library(bowsprit_client SHARED)
# The export macro would make the library's precompiled header useless to others.
set_target_properties(bowsprit_client PROPERTIES DEFINE_SYMBOL "")
target_precompile_headers(bowsprit_client PRIVATE <Precompiled.h>)

# Carries the tests' precompiled header; it has no code of its own.
file(WRITE ${CMAKE_BINARY_DIR}/test_headers.cpp "")
add_library(bowsprit_test_headers OBJECT EXCLUDE_FROM_ALL ${CMAKE_BINARY_DIR}/test_headers.cpp)
target_link_libraries(bowsprit_test_headers GTest::gmock)
target_precompile_headers(bowsprit_test_headers PRIVATE <Precompiled.h> <gmock/gmock.h> <gtest/gtest.h>)
# Optimising tests costs twice the compile time and gains nothing: the library that they call is optimised.
target_compile_options(bowsprit_test_headers PRIVATE -O0)

# bowsprit_area(<name> [LIBRARIES <library>...])
# src/<name>/**.cpp joins the client library (a main.cpp is a program of its own, see bowsprit_program);
# tests/<name>/**.cpp becomes the program <name>_tests, benchmarks/<name>/**.cpp <name>_benchmarks.
function(bowsprit_area name)
  cmake_parse_arguments(AREA "" "" "LIBRARIES" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${name}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  target_sources(bowsprit_client PRIVATE ${sources})
  target_link_libraries(bowsprit_client PUBLIC ${AREA_LIBRARIES})
  bowsprit_tests(${name})

  file(GLOB_RECURSE benchmarks CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/benchmarks/${name}/*.cpp)
  if(benchmarks)
    add_executable(${name}_benchmarks EXCLUDE_FROM_ALL ${benchmarks} benchmarks/Allocations.cpp)
    target_link_libraries(${name}_benchmarks bowsprit_client benchmark::benchmark_main)
    target_include_directories(${name}_benchmarks PRIVATE ${CMAKE_SOURCE_DIR})
    set_property(GLOBAL APPEND PROPERTY BOWSPRIT_BENCHMARKS ${name}_benchmarks)
  endif()
endfunction()

# bowsprit_tests(<name>): only the test program, for tests that belong to no area.
function(bowsprit_tests name)
  file(GLOB_RECURSE tests CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*.cpp)
  if(tests)
    add_executable(${name}_tests ${tests})
    target_link_libraries(${name}_tests bowsprit_client GTest::gmock GTest::gtest_main cpp-httplib ssl)
    target_include_directories(${name}_tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_precompile_headers(${name}_tests REUSE_FROM bowsprit_test_headers)
    target_compile_options(${name}_tests PRIVATE -O0)
    gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
      PROPERTIES TIMEOUT 120)
  endif()
endfunction()

# bowsprit_program(<name> <source>...): a thin program on the client library.
function(bowsprit_program name)
  add_executable(${name} ${ARGN})
  target_link_libraries(${name} bowsprit_client)
endfunction()

# Called last: the targets that span all areas.
function(bowsprit_finish)
  get_property(benchmarks GLOBAL PROPERTY BOWSPRIT_BENCHMARKS)
  add_custom_target(benchmarks DEPENDS ${benchmarks})

  # Every header compiles alone.
  file(GLOB_RECURSE headers CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR}/src/*.h)
  set(checks "")
  foreach(header ${headers})
    set(check ${CMAKE_BINARY_DIR}/header_check/${header}.cpp)
    file(GENERATE OUTPUT ${check} CONTENT "#include \"${header}\"\n")
    list(APPEND checks ${check})
  endforeach()
  add_library(header_check OBJECT EXCLUDE_FROM_ALL ${checks})
  target_link_libraries(header_check bowsprit_client)
endfunction()
