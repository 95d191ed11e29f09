# The code is a few shared libraries, each on top of the one before. Each area adds its sources to one of them and
# brings its own test program, which links that library and those below.

include(cmake/Units.cmake)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
include(GoogleTest)
enable_testing()

# Two targets without code carry the precompiled headers: one for the libraries, one for the tests.
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/empty.cpp CONTENT "")
add_library(bowsprit_headers OBJECT EXCLUDE_FROM_ALL ${CMAKE_BINARY_DIR}/empty.cpp)
target_precompile_headers(bowsprit_headers PRIVATE <Precompiled.h>)
add_library(bowsprit_test_headers OBJECT EXCLUDE_FROM_ALL ${CMAKE_BINARY_DIR}/empty.cpp)
target_link_libraries(bowsprit_test_headers GTest::gmock)
target_precompile_headers(bowsprit_test_headers PRIVATE <Precompiled.h> <gmock/gmock.h> <gtest/gtest.h>)
# Optimising tests costs twice the compile time and gains nothing: the libraries that they call are optimised.
target_compile_options(bowsprit_test_headers PRIVATE -O0)

# Under the address sanitizer the client and all on top of it take most of the build's time and little of the tests'.
# They are not optimised there, and leave the checks of pointers to that sanitizer. So do all tests.
if(BOWSPRIT_SANITIZE STREQUAL address,undefined)
  set(BOWSPRIT_QUICK_OPTIONS -O0 -fno-sanitize=null,alignment,vptr,pointer-overflow,object-size,nonnull-attribute)
  add_library(bowsprit_quick_headers OBJECT EXCLUDE_FROM_ALL ${CMAKE_BINARY_DIR}/empty.cpp)
  target_precompile_headers(bowsprit_quick_headers PRIVATE <Precompiled.h>)
  target_compile_options(bowsprit_quick_headers PRIVATE ${BOWSPRIT_QUICK_OPTIONS})
endif()

# bowsprit_library(<name> [ON <name>]): the library bowsprit_<name>. The areas that follow belong to it.
function(bowsprit_library name)
  cmake_parse_arguments(LIBRARY "" "ON" "" ${ARGN})
  set(library bowsprit_${name})
  add_library(${library} SHARED)
  # The export macro would make the precompiled header useless.
  set_target_properties(${library} PROPERTIES DEFINE_SYMBOL "")
  if(BOWSPRIT_QUICK_OPTIONS AND TARGET bowsprit_client)
    target_compile_options(${library} PRIVATE ${BOWSPRIT_QUICK_OPTIONS})
    target_precompile_headers(${library} REUSE_FROM bowsprit_quick_headers)
  else()
    target_precompile_headers(${library} REUSE_FROM bowsprit_headers)
  endif()
  if(LIBRARY_ON)
    target_link_libraries(${library} PUBLIC bowsprit_${LIBRARY_ON})
  endif()
  set(BOWSPRIT_LIBRARY ${library} PARENT_SCOPE)
endfunction()

# bowsprit_area(<folder> [LIBRARIES <library>...])
# src/<folder>/**.cpp joins the library named last (a main.cpp is a program of its own, see bowsprit_program);
# tests/<folder>/**.cpp becomes the program <folder>_tests, benchmarks/<folder>/**.cpp <folder>_benchmarks.
# A sub-folder may be an area of its own, also of a higher library: battle/scene has the program battle_scene_tests.
function(bowsprit_area folder)
  cmake_parse_arguments(AREA "" "" "LIBRARIES" ${ARGN})
  set_property(GLOBAL APPEND PROPERTY BOWSPRIT_AREAS ${folder})
  set_property(GLOBAL PROPERTY BOWSPRIT_LIBRARY_OF_${folder} ${BOWSPRIT_LIBRARY})
  target_link_libraries(${BOWSPRIT_LIBRARY} PUBLIC ${AREA_LIBRARIES})
  string(REPLACE / _ name ${folder})

  bowsprit_files(tests tests/${folder})
  if(tests)
    add_executable(${name}_tests)
    target_link_libraries(${name}_tests ${BOWSPRIT_LIBRARY} GTest::gmock GTest::gtest_main cpp-httplib ssl)
    target_include_directories(${name}_tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_precompile_headers(${name}_tests REUSE_FROM bowsprit_test_headers)
    target_compile_options(${name}_tests PRIVATE -O0 ${BOWSPRIT_QUICK_OPTIONS})
    gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 120
      WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} PROPERTIES TIMEOUT 600)
    set_property(GLOBAL APPEND PROPERTY BOWSPRIT_TEST_PROGRAMS ${name}_tests)
  endif()

  bowsprit_files(benchmarks benchmarks/${folder})
  if(benchmarks)
    add_executable(${name}_benchmarks EXCLUDE_FROM_ALL benchmarks/Allocations.cpp)
    target_link_libraries(${name}_benchmarks ${BOWSPRIT_LIBRARY} benchmark::benchmark_main)
    target_include_directories(${name}_benchmarks PRIVATE ${CMAKE_SOURCE_DIR})
    set_property(GLOBAL APPEND PROPERTY BOWSPRIT_BENCHMARKS ${name}_benchmarks)
  endif()
endfunction()

# bowsprit_program(<name> <source>...): a thin program on the library named last.
function(bowsprit_program name)
  add_executable(${name} ${ARGN})
  target_link_libraries(${name} ${BOWSPRIT_LIBRARY})
  target_precompile_headers(${name} REUSE_FROM bowsprit_headers)
endfunction()

# bowsprit_files(<variable> <folder> [<sub-folder to leave out>...]): the sources below the folder, in order.
function(bowsprit_files variable folder)
  file(GLOB_RECURSE files CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
  list(FILTER files EXCLUDE REGEX "/main\\.cpp$")
  foreach(other ${ARGN})
    list(FILTER files EXCLUDE REGEX "^[^/]+/${other}/")
  endforeach()
  set(${variable} ${files} PARENT_SCOPE)
endfunction()

# Called last, when all areas and the options of single files are known.
function(bowsprit_finish)
  get_property(named_tests DIRECTORY PROPERTY TEST_INCLUDE_FILES)
  get_property(test_programs GLOBAL PROPERTY BOWSPRIT_TEST_PROGRAMS)
  set(shared_tests ${CMAKE_BINARY_DIR}/SharedTests.cmake)
  configure_file(cmake/SharedTests.cmake ${shared_tests} @ONLY)
  set_property(DIRECTORY PROPERTY TEST_INCLUDE_FILES ${shared_tests})

  get_property(areas GLOBAL PROPERTY BOWSPRIT_AREAS)
  foreach(root src tests benchmarks)
    bowsprit_files(strays ${root} ${areas} samples tools)
    list(FILTER strays INCLUDE REGEX "/.+/")
    if(strays)
      message(WARNING "Not built, since their folder has no bowsprit_area: ${strays}")
    endif()
  endforeach()

  foreach(folder ${areas})
    set(inner ${areas})
    list(FILTER inner INCLUDE REGEX "^${folder}/")
    string(REPLACE / _ name ${folder})

    get_property(library GLOBAL PROPERTY BOWSPRIT_LIBRARY_OF_${folder})
    bowsprit_files(sources src/${folder} ${inner})
    bowsprit_units(${library} FILES ${sources})
    if(TARGET ${name}_tests)
      bowsprit_files(tests tests/${folder} ${inner})
      bowsprit_units(${name}_tests FILES ${tests})
      target_sources(${name}_tests PRIVATE ${CMAKE_BINARY_DIR}/empty.cpp)  # all tests may lie in inner areas
    endif()
    if(TARGET ${name}_benchmarks)
      bowsprit_files(benchmarks benchmarks/${folder} ${inner})
      target_sources(${name}_benchmarks PRIVATE ${benchmarks})
    endif()
  endforeach()

  get_property(benchmarks GLOBAL PROPERTY BOWSPRIT_BENCHMARKS)
  add_custom_target(benchmarks DEPENDS ${benchmarks})
endfunction()
