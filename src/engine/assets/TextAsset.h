#pragma once

#include <string_view>

#include "engine/assets/Asset.h"

namespace Engine {

/// A file as it is: text or bytes. Any file can be loaded as one.
class TextAsset : public Asset {
public:
    std::string bytes;

    /// Without the mark that some editors put in front of UTF-8.
    std::string_view Text() const {
        const std::string_view text = bytes;
        return text.starts_with("\xEF\xBB\xBF") ? text.substr(3) : text;
    }
    void Unload() override { bytes = {}; }
};

}  // namespace Engine
