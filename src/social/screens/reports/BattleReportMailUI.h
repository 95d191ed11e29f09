#pragma once

#include <cstdint>
#include <memory>

#include "engine/object/Component.h"

class BattleReportDetailUI;
class BattleReportEquipmentUI;
namespace MailExtraData {
class BattleReportData;
}

/// The mail about a battle.
class BattleReportMailUI : public Engine::Component {
public:
    void Init(std::uint64_t mailID, std::shared_ptr<const MailExtraData::BattleReportData> data,
              BattleReportDetailUI* detail, BattleReportEquipmentUI* equip, bool isNPC, bool isQuick,
              bool isHideDefender);
};
