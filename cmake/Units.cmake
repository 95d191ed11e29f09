# Several files are compiled as one unit, which reads their headers and makes their templates only once. So the names
# that a .cpp file keeps to itself must differ from those of its neighbours.
#
# The units are written here rather than by CMake's UNITY_BUILD, whose absolute paths hide them from the compiler
# cache of other checkouts and whose batches all shift when one file is added.

option(BOWSPRIT_UNITS "Compile several files as one" ON)

# More files in a unit cost less time in all, but an edit waits for its whole unit.
set(BOWSPRIT_UNIT_FILES 20)

# bowsprit_units(<target> FILES <file>...): adds the files, given from the project's root. Small folders share a unit,
# large ones are cut into equal units. A file stays apart when it has options of its own or the property
# SKIP_UNITY_BUILD_INCLUSION.
function(bowsprit_units target)
  cmake_parse_arguments(UNITS "" "" "FILES" ${ARGN})
  set(folders "")
  foreach(file ${UNITS_FILES})
    string(REGEX REPLACE "^tests/" "src/" source ${file})
    if(NOT source STREQUAL file AND EXISTS ${CMAKE_SOURCE_DIR}/${source})
      message(FATAL_ERROR "A unit would compile ${source} in place of ${file}: give the test another name")
    endif()
    get_source_file_property(options ${file} COMPILE_OPTIONS)
    get_source_file_property(includes ${file} INCLUDE_DIRECTORIES)
    get_source_file_property(apart ${file} SKIP_UNITY_BUILD_INCLUSION)
    if(NOT BOWSPRIT_UNITS OR options OR includes OR apart)
      target_sources(${target} PRIVATE ${file})
    else()
      cmake_path(GET file PARENT_PATH folder)
      list(APPEND folders ${folder})
      list(APPEND files_in_${folder} ${file})
    endif()
  endforeach()
  list(REMOVE_DUPLICATES folders)

  set(unit "")
  foreach(folder ${folders})
    list(LENGTH unit taken)
    list(LENGTH files_in_${folder} count)
    math(EXPR room "${BOWSPRIT_UNIT_FILES} - ${taken}")
    if(count GREATER room)
      bowsprit_write_units(${target} ${unit})
      set(unit "")
    endif()
    list(APPEND unit ${files_in_${folder}})
  endforeach()
  bowsprit_write_units(${target} ${unit})
endfunction()

# bowsprit_write_units(<target> <file>...): as few units as hold the files, named after the first one's folder.
function(bowsprit_write_units target)
  list(LENGTH ARGN count)
  if(count EQUAL 0)
    return()
  endif()
  cmake_path(GET ARGV1 PARENT_PATH folder)
  math(EXPR units "(${count} + ${BOWSPRIT_UNIT_FILES} - 1) / ${BOWSPRIT_UNIT_FILES}")
  foreach(number RANGE 1 ${units})
    math(EXPR first "${count} * (${number} - 1) / ${units}")
    math(EXPR length "${count} * ${number} / ${units} - ${first}")
    list(SUBLIST ARGN ${first} ${length} lines)
    list(TRANSFORM lines REPLACE "^[^/]+/(.+)$" "#include \"\\1\"\n")  # src and tests are searched for includes
    list(JOIN lines "" content)
    set(unit ${CMAKE_BINARY_DIR}/units/${folder}.${number}.cpp)
    file(CONFIGURE OUTPUT ${unit} CONTENT "${content}")
    target_sources(${target} PRIVATE ${unit})
  endforeach()
endfunction()
