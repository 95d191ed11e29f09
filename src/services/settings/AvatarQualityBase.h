#pragma once

enum class ItemQualityLevel : int;

/// A component that shows on a part's model how rare the part is.
class AvatarQualityBase {
public:
    virtual ~AvatarQualityBase() = default;

    virtual void SetQuality(ItemQualityLevel quality) = 0;
};
