#include "engine/assets/AssetReaders.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Template.h"

namespace Engine {

namespace {

std::shared_ptr<Asset> ReadTemplate(const AssetFile& file) {
    return Service<Templates>().Read(file.content, std::string(file.path));
}

[[maybe_unused]] const bool registered = AssetReaders::Add<Template>({".template"}, &ReadTemplate);

}  // namespace

}  // namespace Engine
