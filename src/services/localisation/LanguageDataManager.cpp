#include "services/localisation/LanguageDataManager.h"

#include "engine/loop/Runtime.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageFonts.h"
#include "services/localisation/LocalizationManager.h"

using Localization::LocalizationManager;

LanguageDataManager::LanguageDataManager() {
    auto& fonts = Engine::Service<LanguageFonts>();
    fonts.getCurrentLanguageSDF = [this] { return HasLanguageData() ? _curFontAsset : nullptr; };
    fonts.getCurrentLanguageOutlineMaterial = [this] { return _curOutlineMat; };
    fonts.getCurrentLanguageShadowMaterial = [this] { return _curShadowMat; };
}

LanguageDataManager& LanguageDataManager::Instance() {
    return Engine::Service<LanguageDataManager>();
}

bool LanguageDataManager::HasLanguageData() const {
    return LocalizationManager::CurrentLanguageCode() != "en";
}

Engine::Routine LanguageDataManager::Initialize() {
    _isInitialized = true;
    co_return;
}

void LanguageDataManager::LoadLanguageData(const std::string&, const std::string&) {}
