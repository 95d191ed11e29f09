#pragma once

#include "render/grid/GridObjectAdapter.h"

struct BigMapData : Engine::Record {
    Engine::Field<std::string> name{this, "name"};
    Engine::Field<std::string> templatePath{this, "template"};
};

/// Named templates for the overview map.
class BigMapDatabase : public GridMap::GridObjectAdapter<BigMapData> {
public:
    // Throw for an index without an entry, and for an entry whose template is missing.
    std::string GetDataCaption(int idx) const override;
    std::shared_ptr<Engine::Template> GetDataTemplate(int idx) const override;

    /// The first entry with this template, or -1.
    int GetIndex(const Engine::Template& objectTemplate) const;
    /// The first template whose object bears the name, or null.
    std::shared_ptr<Engine::Template> GetTemplate(std::string_view name) const;
};
