#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine
class KingdomSelectUIController;

/// The number of a kingdom over its place on a planet.
class KingdomInfoView : public Engine::Component {
public:
    using Info = std::shared_ptr<Wire::SeaArea>;

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<KingdomSelectUIController> controller{this, "controller", Optional};
    Engine::Field<Engine::SceneObject> myHint{this, "myHint"};  ///< on the player's own kingdom
    // What the server may tell of its king one day; not shown yet.
    Engine::Field<Engine::Image> countryFlag{this, "countryFlag"};
    Engine::Field<Engine::Text> kingdomNumber{this, "kingdomNumber"};
    Engine::Field<Engine::SceneObject> leaderNameRoot{this, "leaderNameRoot"};
    Engine::Field<Engine::Text> leaderName{this, "leaderName"};
    Engine::Field<Engine::SceneObject> guildNameRoot{this, "guildNameRoot"};
    Engine::Field<Engine::Text> guildName{this, "guildName"};

    void SetNumber(int i);
    void SetKingdomInfo(const Info& info);
    void Clear();
    bool IsUsing() const { return _info != nullptr; }
    int Number() const { return k; }

    void OnClick();

private:
    int k = 0;
    Info _info;
};
