#pragma once

#include <memory>
#include <string>

#include "core/types/EnumNames.h"
#include "engine/loop/Routine.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"
#include "ui/images/IconIdToSpriteCollection.h"

class PlayerHeadInfo;

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// A head with its level and frame, wherever a player is shown; the kit's part is `Portrait`.
///
/// The last call decides what is seen: an answer or a picture that arrives for an earlier one is dropped.
class PlayerPortraitIconUI : public Engine::Component {
public:
    NESTED_NAMED_ENUM(Mode, player = 0, custom = 1);
    enum class IconType { WorldBuilding = 0, Resource = 1, SuperResource = 2 };
    using Photo = std::shared_ptr<const Wire::PlayerPhoto>;

    /// Follows the player's changes of his portrait from now on.
    void ShowSelf();
    /// What is known of him at once, and the server's answer later. A hidden widget asks when it is enabled.
    void ShowOtherPlayer(const std::string& playerName);
    void ShowHead(const PlayerHeadInfo& head);
    // Without a photo they show the default portrait.
    void ShowPhoto(const Photo& photo);
    /// The head id of an opponent is an id of the icon table.
    void ShowNPCPhoto(const Photo& photo);

    // Pictures without level and frame.
    void ShowDefaultSystem();
    void ShowOtherIcon(const std::string& path);
    void ShowIconCollection(int iconId, IconType type);

    // These only draw. An id that the table lacks leaves its picture as it is.
    /// A web address takes the place of the portrait id.
    void Init(int portraitID, const std::string& url, int level, int frameId);
    void LoadPortraitImage(int portraitID);
    /// 0 shows none.
    void SetLevel(int level);
    void SetFrame(int frameId);
    /// The player's own.
    void Refresh();
    /// Forgets what is drawn, so that the same picture would be loaded again.
    void ClearData();

    void OnCreated() override;
    void OnEnabled() override;
    void OnStart() override;
    void OnDestroyed() override;

private:
    using Collection = Engine::Field<std::shared_ptr<IconIdToSpriteCollection>>;

    /// Neither follows the player nor waits for another one any longer.
    void Detach();
    void StartRequest();
    Engine::Routine RequestOtherPlayer();
    void Download(const std::string& url);
    void LoadPicture(const std::string& path);
    void HideLevelAndFrame();
    void ShowDefault();
    void OnPortraitUpdate();

    Engine::Field<Engine::Image> PortraitIcon{this, "PortraitIcon", Engine::Unset::StaysEmpty};  ///< or the own one
    Engine::Field<Engine::Text> LevelText{this, "LevelText", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Image> FrameImage{this, "FrameImage", Engine::Unset::StaysEmpty};
    Engine::Field<Mode> PortraitMode{this, "PortraitMode", Mode::custom};  ///< player: begins with the own portrait
    Collection PortraitCollection{this, "PortraitCollection"};             ///< heads and frames
    Collection WorldBuildingCollection{this, "WorldBuildingCollection"};
    Collection ResourceCollection{this, "ResourceCollection"};
    Collection SuperResourceCollection{this, "SuperResourceCollection"};

    bool _refresh = true;      ///< follows the player's own portrait
    bool _otherDirty = false;  ///< the answer about the other player is still to come
    std::string _otherPlayerName;
    std::string _iconPath;  ///< of a picture that was given by address or path
    int _portraitID = 0;    ///< of one that was given by id
    int _pictureCount = 0;  ///< tells a load whether another picture was given since
    Engine::RoutineHandle _requestTask;
};
