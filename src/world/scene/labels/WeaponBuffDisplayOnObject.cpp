/*
 * Groups weapon effects by their setting, sorts the groups and spreads them over a fixed row of
 * icon slots. Each call rebuilds the whole row, so nothing is left from the effects shown before.
 */
#include "world/scene/labels/WeaponBuffDisplayOnObject.h"

#include <algorithm>
#include <iterator>

#include "engine/object/ShortLived.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "tables/world/WeaponSettings.h"
#include "ui/numbers/AmountText.h"
#include "world/weapons/WeaponEffectClientInfo.h"

ENGINE_COMPONENT(WeaponBuffDisplayOnObject);

void WeaponBuffDisplayOnObject::SetBuffInfos(const std::vector<WeaponEffectClientInfo>& effects) {
    HOTFIX(SetBuffInfos, effects);
    constexpr int Helpful = 1;
    /// Effects of one kind, of which the first stands for all.
    struct Kind {
        // Points into the caller's vector, so a Kind must not outlive the call.
        const WeaponEffectClientInfo* effect;
        int count;
    };
    Engine::ShortLivedList<Kind> kinds;
    for (const WeaponEffectClientInfo& effect : effects) {
        const auto* const setting = effect.EffectSetting();
        // Skipping these here lets the loop over the slots dereference the setting without a
        // check.
        if (!setting) continue;
        const auto known =
            std::ranges::find(kinds, setting, [](const Kind& kind) { return kind.effect->EffectSetting(); });
        if (known != kinds.end()) {
            ++known->count;
            continue;
        }
        // One by one, since effects that neither help nor harm make the comparison no strict order.
        auto place = kinds.end();
        // Walks back from the end while the new effect sorts before its neighbour. On a tie it
        // stops, so equal kinds keep the order in which they came.
        while (place != kinds.begin() && WeaponEffectClientInfo::SorFunc(effect, *std::prev(place)->effect) < 0)
            --place;
        kinds.insert(place, {&effect, 1});
    }

    buffRoot->SetActive(!kinds.empty());
    for (std::size_t i = 0; i < buffIcons.Size(); ++i) {
        BuffIcon& slot = *buffIcons[i];
        slot.root->SetActive(i < kinds.size());
        // With 2 kinds and 5 slots, the last three are hidden and left unfilled.
        if (i >= kinds.size()) continue;
        const auto& setting = *kinds[i].effect->EffectSetting();
        slot.iconBg->SetColor(setting.BuffType == Helpful ? buffColor : debuffColor);
        // The number appears from two effects on; a single one shows just its icon.
        slot.countText->GetObject().SetActive(kinds[i].count > 1);
        slot.countText->SetAmount(kinds[i].count);
        if (const auto& icons = iconCollection.Get()) slot.icon->SetSprite(icons->GetSprite(setting.IconResource2));
    }
}
