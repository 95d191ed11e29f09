#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Data.h"
#include "engine/ui/InputField.h"

enum class EItemEffectType : std::int32_t;

/// What the window for a new name opens with.
struct ChangeNameInitData : Engine::Data {
    bool Cost = false;  ///< the new name is paid for
    EItemEffectType ItemEffectType{};
    std::string ChangeContentKey;  ///< the title, a key in braces
    std::string OriginalValue;     ///< the present name; empty where none is shown
    std::string LimitHintText;     ///< a key in braces
    std::vector<std::string> LimitHintParams;
    // In characters.
    int MinLimit = 0;
    int MaxLimit = 0;
    Engine::InputField::ContentType InputContentType{};

    /// The effect of the item that renames says whose name changes: the player's or the alliance's long or short one.
    static std::shared_ptr<ChangeNameInitData> Create(EItemEffectType itemEffectType, bool cost,
                                                      const std::string& originalText);
};
