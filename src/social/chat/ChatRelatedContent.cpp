/*
 * Holds what a chat line links to, a position, a ship or a battle report, and the text that stands
 * for it. The Set...Content methods choose the kind together with its label, while SetPosition and
 * SetShipData fill in data and leave the kind as it is. Fields of the other kinds are not cleared,
 * so ChatType decides which ones count.
 */
#include "social/chat/ChatRelatedContent.h"

#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/HomeBase.h"
#include "ships/parts/PartInfoBind.h"

void ChatRelatedContent::SetPositionContent(const std::string& content, int k, int x, int y, int size) {
    HOTFIX(SetPositionContent, content, k, x, y, size);
    ChatType = EChatType::ePOSITION;
    _relatedContent = content;
    // Shared with links read from a message, whose type is already set by the constructor.
    SetPosition(k, x, y, size);
}

void ChatRelatedContent::SetShipContent(const std::string& content, int shipID) {
    HOTFIX(SetShipContent, content, shipID);
    ChatType = EChatType::eSHIP;
    _relatedContent = content;
    ShipID = shipID;
}

void ChatRelatedContent::SetMailContent(const std::string& content, std::uint64_t mailID) {
    HOTFIX(SetMailContent, content, mailID);
    ChatType = EChatType::eBATTLE_REPLAY;
    _relatedContent = content;
    MailID = mailID;
}

void ChatRelatedContent::SetPosition(int k, int x, int y, int size) {
    HOTFIX(SetPosition, k, x, y, size);
    K = k;
    X = x;
    Y = y;
    Size = size;
}

void ChatRelatedContent::SetShipData(int shipID, const std::vector<std::shared_ptr<Wire::PartInfo>>& parts) {
    HOTFIX(SetShipData, shipID, parts);
    ShipID = shipID;
    // A second call replaces the parts instead of adding to them. None of the given parts may be
    // null.
    ShipEquipmentList.clear();
    for (const auto& part : parts) ShipEquipmentList.push_back(std::make_shared<PartInfoBind>(*part));
}

std::string ChatRelatedContent::DisplayContent() const {
    HOTFIX(DisplayContent);
    // Without the function that looks up text keys, the bare label has to do.
    if (!_getMessageFunc) return _relatedContent;
    switch (ChatType) {
        case EChatType::ePOSITION:
            // The looked-up word stands inside the color tag and the label behind it; a position
            // also gets its coordinates.
            return Core::Format("{0}{1}</color>{2} {3}", PlaceTag, _getMessageFunc("{UI_Share_009}"), _relatedContent,
                                ORVUtility::CoordinateString(K, X, Y));
        case EChatType::eBATTLE_REPLAY:
            return Core::Format("{0}{1}</color>{2}", BattleTag, _getMessageFunc("{UI_Share_001}"), _relatedContent);
        case EChatType::eSHIP:
            return Core::Format("{0}{1}</color>{2}", ShipTag, _getMessageFunc("{UI_Share_008}"), _relatedContent);
        default:
            return _relatedContent;
    }
}

bool ChatRelatedContent::IsRelated(const std::string& message) const {
    HOTFIX(IsRelated, message);
    // Compares with the bare label, not with DisplayContent, and is case-sensitive. An empty label
    // is found in every message.
    return message.find(_relatedContent) != std::string::npos;
}

WorldMapPosition ChatRelatedContent::ToPosition() const {
    HOTFIX(ToPosition);
    // Size is not passed on.
    return {K, X, Y};
}
