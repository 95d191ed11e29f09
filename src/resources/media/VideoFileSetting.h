#pragma once

#include <string>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

namespace Utility::Resource {

/// The videos that travel in bundles; a settings asset.
class VideoFileSetting : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view VideoFolder = "Assets/PublicAssets/Video";
    static constexpr std::string_view FileName = "VideoFileSetting";
    static constexpr std::string_view Extension = ".asset";
    static constexpr std::string_view FileWithExtension = "VideoFileSetting.asset";

    struct FileSetting : Engine::Record {
        Engine::Field<std::string> fullPath{this, "fullPath"};    ///< as the movie data names it
        Engine::Field<std::string> fileName{this, "fileName"};    ///< in the bundle it ends in ".bytes"
        Engine::Field<std::string> extension{this, "extension"};  ///< the real one, with its dot

        std::string FileNameWithExtension() const { return fileName.Get() + extension.Get(); }
    };
    Engine::FieldList<FileSetting> list{this, "list"};
};

}  // namespace Utility::Resource
