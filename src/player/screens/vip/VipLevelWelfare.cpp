/*
 * Builds the text of one VIP level's privileges, one line each, and raises it with the level, its
 * state and its colours. The player's own level decides both the colours and which lines are
 * marked as different.
 */
#include "player/screens/vip/VipLevelWelfare.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/growth/PlayerLevelSettings.h"

ENGINE_COMPONENT(VipLevelWelfare);

namespace {

/// With its line break; empty for a privilege without a text. The mark goes to the value, or else to the whole.
std::string PrivilegeLine(const TableManager::VIPDataSetting& privilege, const Engine::Color* mark) {
    constexpr int NeededPoints = 1;
    auto [content, value] = privilege.GetInformation();
    if (privilege.Type == NeededPoints || content.empty()) return {};
    content = LocalizationManager::GetTextValue(content);
    // Decided on the translated text: in "Speed +{0}" only the value is coloured, while a text
    // without a placeholder is coloured whole.
    std::string& marked = content.find('{') != content.npos ? value : content;
    if (mark) marked = ORVUtility::RichTextEffect(marked, *mark);
    // A malformed text in the tables costs only its own line, which then names the entry's id and
    // the raw text.
    try {
        std::string line;
        const Core::Argument arguments[] = {value};
        Core::AppendFormat(line, content, arguments);
        return line + '\n';
    } catch (const Core::FormatError&) {
        return Core::Format("[{0}]字串格式不正確 -> {1}\n", privilege.VIPDataID, content);
    }
}

}  // namespace

void VipLevelWelfare::Refresh(int level) {
    using TableManager::VIPDataSettings;
    const int shown = level + _offset;
    const auto* const privileges = VIPDataSettings::GetLevelDic(shown);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!privileges || !player) return;

    const int own = player->Vip().Value();
    std::string text;
    for (const auto& [group, privilege] : *privileges) {
        const auto* const owned = VIPDataSettings::Get(own, group);
        // Compared within the same group: at own level 3 and shown level 5, a value of 10 against
        // 20 is marked, and so is a group that level 3 lacks. Levels up to the own one get no
        // marks.
        const bool isGain = own < shown && (!owned || owned->Value1 != privilege->Value1);
        text += PrivilegeLine(*privilege, isGain ? &_contentColorOpts[2].Get() : nullptr);
    }
    _onContent.Raise(text);
    _onVipLevel.Raise(std::to_string(shown));
    // With own level 3, levels 2, 3 and 5 take title colours 0, 1 and 2; the content takes 0, 0
    // and 1.
    _onTitleColor.Raise(_titleColorOpts[shown < own ? 0 : shown == own ? 1 : 2]);
    _onStateChanged.Raise(shown < own ? "" : shown == own ? "{UI_Vip_10006}" : "{UI_Vip_10007}");
    _onContentColor.Raise(_contentColorOpts[shown > own ? 1 : 0]);
}
