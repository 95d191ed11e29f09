/*
 * Makes a loader that reads the content's TableSetting folder in place of other loaders; the
 * caller must hold it for as long as tables are read.
 */
#include "tools/workshop/PlainTables.h"

#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "tables/TableLoader.h"

Tavrin::Modules::CustomLoadSetting ReadPlainTables() {
    using Tavrin::Modules::CustomLoadSetting;
    return CustomLoadSetting(
        GameLogic::TableLoader::ReadsFrom(Engine::Service<Engine::Folders>().content / "TableSetting/"),
        CustomLoadSetting::Place::InsteadOfOthers);
}
