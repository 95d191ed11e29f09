#include "resources/media/TextureManager.h"

namespace Utility::Resource {

void TextureManager::OnAwake() {}
void TextureManager::LoadTexture(const std::string&, Callback callback, bool) {
    callback(nullptr);
}
void TextureManager::LoadTextureList(const std::vector<std::string>&) {}
std::shared_ptr<Engine::Texture> TextureManager::Load(const std::filesystem::path&) {
    return nullptr;
}
void TextureManager::Save(const std::string&, const Engine::Texture*) const {}
void TextureManager::SaveSetting() const {}
void TextureManager::LoadSetting() {}
void TextureManager::ClearAllCache() {}
void TextureManager::ClearCache(const std::string&) {}

}  // namespace Utility::Resource
