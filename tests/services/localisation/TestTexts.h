/*
 * Feeds texts to the localization manager by packing them into a tab-separated resource on a
 * short-lived object.
 */
#pragma once

#include <initializer_list>
#include <utility>

#include "engine/object/SceneObject.h"
#include "services/localisation/LocalizationManager.h"

namespace Localization {

/// Adds texts to a language, as its resource would.
inline void AddTexts(std::initializer_list<std::pair<std::string, std::string>> texts,
                     const std::string& language = "English") {
    auto& resource = Engine::SceneObject::Create(language);
    auto& source = resource.Add<LanguageSource>();
    source.language = language;
    source.texts = std::make_shared<Engine::TextAsset>();
    // Two head rows come first, so a pair such as Coal and coal starts at the third row.
    source.texts->get()->bytes = "Key\tText\nstring\tstring\n";
    for (const auto& [key, text] : texts) source.texts->get()->bytes += key + "\t" + text + "\n";
    LocalizationManager::AddToLocalizationResource(&resource);
    // The tests look the texts up after this, so the manager must not depend on the object.
    resource.Destroy();
}

}  // namespace Localization
