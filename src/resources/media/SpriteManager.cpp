#include "resources/media/SpriteManager.h"

namespace Utility::Resource {

void SpriteManager::LoadSprite(const std::string&, Callback, bool) {}
void SpriteManager::LoadSpriteList(const std::vector<std::string>&) {}
void SpriteManager::ClearAllCache() {}
void SpriteManager::ClearCache(const std::string&) {}

}  // namespace Utility::Resource
