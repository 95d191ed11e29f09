# The key of the encrypted table files is a secret of the build, given as -DBOWSPRIT_TABLE_KEY=<16 digits>. A build
# without one makes up its own, and then reads only the files that it encrypted itself.

set(BOWSPRIT_TABLE_KEY "" CACHE STRING "16 digits that encrypt the table files")
if(NOT BOWSPRIT_TABLE_KEY)
  string(RANDOM LENGTH 16 ALPHABET 0123456789 BOWSPRIT_NEW_TABLE_KEY)
  set_property(CACHE BOWSPRIT_TABLE_KEY PROPERTY VALUE ${BOWSPRIT_NEW_TABLE_KEY})
endif()
string(LENGTH "${BOWSPRIT_TABLE_KEY}" BOWSPRIT_TABLE_KEY_LENGTH)
if(NOT BOWSPRIT_TABLE_KEY MATCHES "^[0-9]+$" OR NOT BOWSPRIT_TABLE_KEY_LENGTH EQUAL 16)
  message(FATAL_ERROR "BOWSPRIT_TABLE_KEY is not 16 digits")
endif()

# In a file of its own, so that no compiler command shows it.
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/generated/TableKey.h
  CONTENT "#define BOWSPRIT_TABLE_KEY \"${BOWSPRIT_TABLE_KEY}\"\n")
set_source_files_properties(src/tables/Rijndael.cpp PROPERTIES
  INCLUDE_DIRECTORIES ${CMAKE_BINARY_DIR}/generated)
