# Read by ctest. Starting a program takes far longer than most tests, above all under a sanitizer. So a run of all tests,
# which says BOWSPRIT_PROCESSES, starts each program once, and each of BOWSPRIT_LONG_TESTS that many times, each time for
# an equal share of its tests. Otherwise ctest knows every test by its name.
if(NOT DEFINED ENV{BOWSPRIT_PROCESSES})
  set(named_tests "@named_tests@")
  foreach(file IN LISTS named_tests)
    include("${file}")
  endforeach()
  return()
endif()

set(long_programs @BOWSPRIT_LONG_TESTS@)
list(TRANSFORM long_programs APPEND _tests)
foreach(program @test_programs@)
  set(shares 1)
  set(cost 10)
  list(FIND long_programs ${program} place)
  if(NOT place EQUAL -1)
    set(shares $ENV{BOWSPRIT_PROCESSES})
    math(EXPR cost "900 - ${place}")
  endif()
  foreach(share RANGE 1 ${shares})
    math(EXPR index "${share} - 1")
    add_test(${program}.${share} "@CMAKE_BINARY_DIR@/${program}")
    set_tests_properties(${program}.${share} PROPERTIES WORKING_DIRECTORY "@CMAKE_SOURCE_DIR@" TIMEOUT 1800 COST ${cost}
      ENVIRONMENT "GTEST_TOTAL_SHARDS=${shares};GTEST_SHARD_INDEX=${index}")
  endforeach()
endforeach()
