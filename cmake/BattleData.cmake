# A battle computer wants the tables and the battlefields under one root. This lays one out of links beside the programs.
set(battle_data ${CMAKE_BINARY_DIR}/battle-data)
file(MAKE_DIRECTORY ${battle_data})
file(GLOB battle_tables CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/TableSetting/*.bytes)
foreach(original ${battle_tables} ${CMAKE_SOURCE_DIR}/content/Assets/PublicAssets/Config/BattleUseData)
  cmake_path(GET original FILENAME name)
  file(CREATE_LINK ${original} ${battle_data}/${name} SYMBOLIC)
endforeach()
