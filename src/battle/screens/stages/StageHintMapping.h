#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "engine/template/Template.h"
#include "engine/ui/RectTransform.h"

/// Where the markers of a chapter's stages stand on its map, in the order of the stage table.
class StageMapPoints : public Engine::Component {
public:
    Engine::FieldList<Engine::RectTransform> points{this, "points"};
};

/// The points of all chapters; an ".asset" file.
class StageHintMapping : public Engine::Asset, public Engine::FieldOwner {
public:
    /// Null for an unknown chapter.
    const StageMapPoints* GetMappingSetting(int chapterId) const;

private:
    struct StageMappingSetting : Engine::Record {
        Engine::Field<int> chapterId{this, "chapterId"};
        Engine::Field<std::shared_ptr<Engine::Template>> mappingSetting{this, "mappingSetting"};
    };

    Engine::FieldList<StageMappingSetting> _settings{this, "_settings"};
};
