/*
 * Loads two base fonts and, for a language other than English, its own font with an outline and a
 * shadow material, and puts these on texts. Initialize runs as a routine that requests the base
 * fonts, waits for them, then requests the language's assets and waits again. The load callbacks
 * fill the fields and flags that these waits watch. After a Reset the old routine leaves without
 * marking the work as done.
 */
#include "services/localisation/LanguageDataManager.h"

#include "engine/loop/Runtime.h"
#include "engine/ui/Text.h"
#include "resources/loading/LoadManager.h"
#include "services/localisation/LocalizationManager.h"

using Engine::SdfFont;
using Localization::LocalizationManager;
using Utility::Resource::AssetRequestBase;
using Utility::Resource::LoadManager;

LanguageDataManager& LanguageDataManager::Instance() {
    return Engine::Service<LanguageDataManager>();
}

bool LanguageDataManager::HasLanguageData() const {
    return LocalizationManager::CurrentLanguageCode() != "en";
}

void LanguageDataManager::Dress(Engine::SdfText& text) const {
    if (!_curFontAsset || !HasLanguageData()) return;
    // Read before the font is set, so that the kind is judged by the material the text came with.
    const std::string style = text.GetMaterial() ? text.GetMaterial()->name : std::string();
    text.SetFont(_curFontAsset);
    const auto& material = style.find("Outline") != std::string::npos  ? _curOutlineMat
                           : style.find("Shadow") != std::string::npos ? _curShadowMat
                                                                       : nullptr;
    if (material) text.SetMaterial(material);
}

Engine::Routine LanguageDataManager::Initialize() {
    // A second call during a run returns at once and does not wait for the first, so callers
    // should ask IsInitialized.
    if (_isInitialized || !_initializing.expired()) co_return;
    // Only the routine owns the run, while _initializing merely watches it. After a Reset, with or
    // without a new run, the watch no longer yields this one, which is how isReset knows.
    const auto run = std::make_shared<Run>();
    _initializing = run;
    // Read once before the waits, so that one run stays with one language even if the setting
    // changes meanwhile.
    const std::string code = LocalizationManager::CurrentLanguageCode(), name = LocalizationManager::CurrentLanguage();
    _language = name;
    _fontAssetList.clear();
    _asyncState.Reset();
    LoadBaseFont(FontType::nasalization, "Assets/PublicAssets/Fonts/SDF/nasalization-rg SDF.asset");
    LoadBaseFont(FontType::NotoSans, "Assets/PublicAssets/Fonts/SDF/NotoSans SDF.asset");
    if (HasLanguageData()) {
        const auto isReset = [this, &run] { return _initializing.lock() != run; };
        const auto areBaseFontsLoaded = [this, &isReset] { return _asyncState.IsFinished() || isReset(); };
        const auto isLanguageLoaded = [this, &isReset] {
            return (_curFontLoaded && _curOutlineMatLoaded && _curShadowMatLoaded) || isReset();
        };
        // The base fonts must be in the list first, because the language's font is entered as a
        // fallback only in those present when it arrives.
        co_await Engine::Until(areBaseFontsLoaded);
        if (isReset()) co_return;
        LoadLanguageData(code, name);
        co_await Engine::Until(isLanguageLoaded);
        if (isReset()) co_return;
    }
    // For English this is reached without a wait, so the base fonts may still be loading.
    _isInitialized = true;
}

void LanguageDataManager::LoadBaseFont(FontType type, const std::string& path) {
    _asyncState.AddState(type);
    LoadManager::Instance()->LoadResourceWithCallback<SdfFont>(path,
                                                               {this, [this, type](AssetRequestBase<SdfFont>& request) {
                                                                    if (auto font = request.LoadedAsset())
                                                                        _fontAssetList.push_back(std::move(font));
                                                                    // Finished also when the font failed to load, or the
                                                                    // wait in Initialize would not end.
                                                                    _asyncState.FinishState(type);
                                                                }});
}

void LanguageDataManager::LoadLanguageData(const std::string&, const std::string& languageKey) {
    _language = languageKey;
    // The name serves as folder and file: German gives German/German.asset, German Outline.mat and
    // German Shadow.mat.
    const std::string path = Core::Format("Assets/PublicAssets/Fonts/SDF/{0}/{0}", languageKey);
    Load(path + ".asset", _curFontAsset, _curFontLoaded);
    Load(path + " Outline.mat", _curOutlineMat, _curOutlineMatLoaded);
    Load(path + " Shadow.mat", _curShadowMat, _curShadowMatLoaded);
}

template <class T>
void LanguageDataManager::Load(const std::string& path, std::shared_ptr<T>& place, bool& isLoaded) {
    place = nullptr;
    isLoaded = false;
    // Keeps the language wanted at the time of the request, to compare it on arrival. The place
    // and the flag are held by reference, so they must be members that outlive this call.
    const auto keep = [this, language = _language, &place, &isLoaded](AssetRequestBase<T>& request) {
        if (language != _language) return;
        place = request.LoadedAsset();
        // Set even when the asset is null, since the flag means that the request has ended.
        isLoaded = true;
        if constexpr (std::is_same_v<T, SdfFont>)
            if (place)
                for (const auto& font : _fontAssetList) font->fallbacks = {place};
    };
    LoadManager::Instance()->LoadResourceWithCallback<T>(path, {this, keep});
}
