#pragma once

#include <gmock/gmock.h>

#include "captains/Captain.h"
#include "captains/CaptainInitData.h"
#include "captains/CaptainSystem.h"
#include "captains/Enlist.h"
#include "captains/screens/captain/CaptainUI.h"
#include "items/ItemWindowClient.h"
#include "tools/standin/Rules.h"

namespace Standin {

/// A player who works with the windows of his captains. The first can be hired from the start.
class CaptainClient : public ItemWindowClient {
protected:
    static constexpr int Morrow = 1, Crane = 2, Calloway = 3, Finch = 6;
    static constexpr int Medals = 31100, Card = 10601, BigCard = 10602, Insignia = 28801;  // the first also by captain

    /// Known after the next login.
    Wire::CaptainInfo& Enlist(int id, int quality = 1, int rank = 1, int level = 1, int exp = 0) {
        return Standin::Enlist(OnServer(), id, quality, rank, level, exp);
    }

    /// One of his captains on the server. The client is not told.
    Wire::CaptainInfo& RecordOf(int id) {
        return *FindById(OnServer().Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>().captains, id);
    }

    static CaptainSystem& Captains() { return Get<CaptainSystem>(); }
    static std::shared_ptr<Captain> Own(int id) { return Captains().GetCaptain(id); }

    Engine::SceneObject& OpenHeadquarters() {
        return Open(UIName::HeadquarterUI,
                    std::make_shared<HeadquarterInitData>(Captains().CaptainGroupInst(), Captains().MedalGroupInst()));
    }
    Engine::SceneObject& OpenCaptain(int id) {
        return Open(UIName::CaptainUI, std::make_shared<CaptainUI::CaptainInitData>(Own(id), Captains().GetMedal(id)));
    }
    static Engine::SceneObject& Window(UIName name) { return AllWindows().GetUI(name)->GetObject(); }
    static bool IsShown(UIName name) { return AllWindows().IsSettingExist(name) && AllWindows().IsShow(name); }
    static bool IsSeen(const Engine::SceneObject& root, std::string_view name) {
        return Find<Engine::Transform>(root, name).GetObject().IsActive();
    }
    void PlayFor(double seconds) { Pass(seconds, 0.05); }
};

}  // namespace Standin
