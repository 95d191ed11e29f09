#pragma once

#include "core/types/Format.h"
#include "engine/ui/Text.h"
#include "resources/OwnContent.h"
#include "services/localisation/LanguageDataManager.h"
#include "services/localisation/LocalizationManager.h"

/// A new world speaks this language of the table from now on, which has a font of its own with materials.
inline LanguageDataManager& UseLanguageWithFont(Engine::TestWorld& world, const char* language, const char* code) {
    Engine::UseOwnContent(world);
    const std::string path = Core::Format("Assets/PublicAssets/Fonts/SDF/{0}/{0}", language);
    world.folder.Write(path + ".asset", R"({"characters": "ab"})");
    for (const char* const style : {" Outline.mat", " Shadow.mat"})
        world.folder.Write(path + style, R"({"shader": "Text"})");
    Localization::LocalizationManager::SetCurrentLanguageCode(code);
    LanguageDataManager& fonts = LanguageDataManager::Instance();
    const auto start = world.StartRoutine(fonts.Initialize());
    world.PumpUntil([&] { return start.IsDone(); });
    return fonts;
}
