#pragma once

#include <string_view>

/// Where the sources and templates of the ship models lie, and how they are named.
struct UtilSetting {
    static constexpr std::string_view s_shipModelPath = "Assets/ArtSource/Ships/FBX/";
    static constexpr std::string_view s_shipPropsModelPath = "Assets/ArtSource/Props/FBX/";
    static constexpr std::string_view s_shipBodyTemplatePath = "Assets/PublicAssets/Prefabs/Ships/";
    static constexpr std::string_view s_shipPropsTemplatePath = "Assets/PublicAssets/Prefabs/Props/";
    static constexpr std::string_view s_shipTemplateFolder = "Assets/PublicAssets/Prefabs/shipPrefabTemplate/";

    // Regular expressions for the names of model files.
    /// A hull: class, model and level, as in bt001_Lv3.
    static constexpr const char* shipAvatarFileMatch = "^(ds|bt|ac|sub)([0-9]{3})([_])(Lv)([1-5])";
    /// A part: class, model, kind, part and level of detail, as in bt001_w_004_lod0.
    static constexpr const char* avatarMatch = "^(ds|bt|ac|sub)([0-9]{3})([_])([aeow])([_])([0-9]{3})([_])lod([0-2])";
};
