/*
 * Finds entries of the overview map's list by index, by template or by object name. Both searches
 * go through GetDataTemplate, so an entry with a missing template that comes before the match
 * makes them throw.
 */
#include "battle/scene/overlays/BigMapDatabase.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "engine/template/Template.h"

ENGINE_ASSET(BigMapDatabase);

std::string BigMapDatabase::GetDataCaption(int idx) const {
    HOTFIX(GetDataCaption, idx);
    return data[std::size_t(idx)]->name;
}

std::shared_ptr<Engine::Template> BigMapDatabase::GetDataTemplate(int idx) const {
    HOTFIX(GetDataTemplate, idx);
    return Engine::AssetAt<Engine::Template>(data[std::size_t(idx)]->templatePath);
}

int BigMapDatabase::GetIndex(const Engine::Template& objectTemplate) const {
    HOTFIX(GetIndex, objectTemplate);
    // Templates are compared by address, so an equal copy gives -1.
    for (int idx = 0; idx < Count(); ++idx)
        if (GetDataTemplate(idx).get() == &objectTemplate) return idx;
    return -1;
}

std::shared_ptr<Engine::Template> BigMapDatabase::GetTemplate(std::string_view name) const {
    HOTFIX(GetTemplate, name);
    // The name compared is that of the template's object, not the caption of the entry.
    for (int idx = 0; idx < Count(); ++idx)
        if (auto found = GetDataTemplate(idx); found->Prototype().Name() == name) return found;
    return nullptr;
}
