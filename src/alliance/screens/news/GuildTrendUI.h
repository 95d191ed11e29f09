#pragma once

#include <memory>
#include <vector>

#include "engine/loop/Routine.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class GuildTrendItemUI;
namespace ProtocolDefine {
struct GuildNews;
}

/// What has happened in the player's alliance, with the newest at the bottom. It shows the news that there were when it
/// was opened.
class GuildTrendUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnReloaded() override;

    /// None without the subsystem.
    std::vector<std::shared_ptr<ProtocolDefine::GuildNews>> GetGuildNewsList() const;

private:
    /// As soon as the list is laid out.
    Engine::Routine ScrollToNewest(int index);

    Engine::Field<ListScrollRect> ScrollRect{this, "ScrollRect"};
    Engine::Field<GuildTrendItemUI> itemTemplate{this, "itemTemplate"};
    Engine::Field<Engine::SceneObject> NothingObj{this, "NothingObj"};

    RecordRows _rows{ScrollRect};
};
