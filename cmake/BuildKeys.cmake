# The keys of enciphered files are secrets of the build, given as -D<setting>=<digits>. A build without one makes up its
# own, and then reads only the files that it enciphered itself.

# bowsprit_key(<setting> <length> <source> <purpose>): the source may include <setting>.h, which defines the setting.
function(bowsprit_key setting length source purpose)
  set(${setting} "" CACHE STRING "${length} digits that encipher ${purpose}")
  if(NOT ${setting})
    string(RANDOM LENGTH ${length} ALPHABET 0123456789 made_up)
    set_property(CACHE ${setting} PROPERTY VALUE ${made_up})
  endif()
  string(LENGTH "${${setting}}" given)
  if(NOT ${setting} MATCHES "^[0-9]+$" OR NOT given EQUAL length)
    message(FATAL_ERROR "${setting} is not ${length} digits")
  endif()
  bowsprit_setting_header(${setting} ${source})
endfunction()

# In a file of its own, so that no compiler command shows it.
function(bowsprit_setting_header setting source)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/generated/${setting}.h
    CONTENT "#define ${setting} \"${${setting}}\"\n")
  set_source_files_properties(${source} PROPERTIES INCLUDE_DIRECTORIES ${CMAKE_BINARY_DIR}/generated)
endfunction()

bowsprit_key(BOWSPRIT_TABLE_KEY 16 src/tables/Rijndael.cpp "the table files")
bowsprit_key(BOWSPRIT_SCRIPT_KEY 8 src/app/scripts/DESEncripter.cpp "the downloaded scripts")

# Downloaded scripts run only when they are signed with the other half of this key (ScriptSignature.h).
set(BOWSPRIT_SCRIPT_PUBLIC_KEY "" CACHE STRING "64 hexadecimal digits: the Ed25519 key that verifies downloaded scripts")
string(LENGTH "${BOWSPRIT_SCRIPT_PUBLIC_KEY}" given)
if(NOT BOWSPRIT_SCRIPT_PUBLIC_KEY MATCHES "^[0-9A-Fa-f]*$" OR NOT given MATCHES "^(0|64)$")
  message(FATAL_ERROR "BOWSPRIT_SCRIPT_PUBLIC_KEY is not 64 hexadecimal digits")
endif()
bowsprit_setting_header(BOWSPRIT_SCRIPT_PUBLIC_KEY src/app/scripts/ScriptSignature.cpp)
