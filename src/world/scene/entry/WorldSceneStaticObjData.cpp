/*
 * Finds a template by its name, through a map that the first lookup fills from the asset's list.
 */
#include "world/scene/entry/WorldSceneStaticObjData.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(WorldSceneStaticObjData);

std::shared_ptr<Engine::Template> WorldSceneStaticObjData::GetTemplate(const std::string& name) {
    HOTFIX(GetTemplate, name);
    // As long as the list yields no entries the map stays empty, and each call walks the list
    // again.
    if (_templateDic.empty())
        for (const std::shared_ptr<Engine::Template>& entry : templates)
            if (entry) _templateDic[entry->name] = entry;
    const auto found = _templateDic.find(name);
    return found == _templateDic.end() ? nullptr : found->second;
}
