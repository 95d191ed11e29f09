#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "protocol/messages/Forward.h"
#include "world/WorldTypes.h"

enum class EChatType : std::int32_t;
class PartInfoBind;

namespace MailExtraData {
class BattleReportData;
}

/// The link that a chat message carries: a place on the map, a battle report or a ship.
class ChatRelatedContent {
public:
    /// Turns a text key in braces into the player's language.
    using GetMessageFunc = std::function<std::string(const std::string& key)>;

    /// One that was received. It has no label: its line holds the sender's.
    explicit ChatRelatedContent(EChatType type) : ChatType(type) {}
    /// One to be sent, which links to nothing until its content is set.
    explicit ChatRelatedContent(GetMessageFunc func) : _getMessageFunc(std::move(func)) {}

    EChatType ChatType{};
    std::uint64_t MailID = 0;  ///< holds the battle report; known to the sender only
    int K = 0, X = 0, Y = 0;
    int Size = 0;  ///< of the object at that place, in tiles; it is not sent
    int ShipID = 0;
    // Known to receivers only.
    std::vector<std::shared_ptr<PartInfoBind>> ShipEquipmentList;
    std::shared_ptr<const MailExtraData::BattleReportData> BattleReportData;

    // For the sender. The content names what is shared.
    void SetPositionContent(const std::string& content, int k, int x, int y, int size);
    void SetShipContent(const std::string& content, int shipID);
    void SetMailContent(const std::string& content, std::uint64_t mailID);

    void SetPosition(int k, int x, int y, int size);
    void SetShipData(int shipID, const std::vector<std::shared_ptr<Wire::PartInfo>>& parts);

    // What the labels of links begin with.
    static constexpr std::string_view PlaceTag = "<color=#94C1FF>", BattleTag = "<color=#FFF896>",
                                      ShipTag = "<color=#FFBAFA>";
    /// The label with its mark-up, in the sender's language.
    std::string DisplayContent() const;
    /// Whether the message still names what is shared.
    bool IsRelated(const std::string& message) const;
    WorldMapPosition ToPosition() const;

private:
    std::string _relatedContent;
    GetMessageFunc _getMessageFunc;
};
