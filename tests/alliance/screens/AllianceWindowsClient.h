#pragma once

#include "alliance/system/GuildSystem.h"
#include "engine/ui/InputField.h"
#include "items/ItemWindowClient.h"
#include "protocol/messages/Alliance.h"
#include "tools/standin/rules/alliance/Alliances.h"

namespace Standin {

/// A player who uses the windows of alliances. Ann leads the Terns, and Bob the Auks.
class AllianceWindowsClient : public ItemWindowClient {
protected:
    void SetUp() override {
        ProfileOf(Ann()).Name = "Ann";
        ProfileOf(Bob()).Name = "Bob";
        terns = FoundAlliance(Ann(), "Terns", "TRN").Id();
        auks = FoundAlliance(Bob(), "Auks", "AUK").Id();
        ItemWindowClient::SetUp();
    }

    Player& Ann() { return server.PlayerOf(78); }
    Player& Bob() { return server.PlayerOf(79); }
    Wire::BaseGuildData& TernsOnServer() { return *FindAlliance(server, terns)->Data().baseGuildData; }
    /// He leads it.
    void FoundOwn() {
        gulls = FoundAlliance(OnServer(), "Gulls", "GUL").Id();
        Reconnect();
    }

    /// Anew, also when it is shown.
    Engine::SceneObject& Open(UIName name, Engine::DataPtr data = nullptr) {
        if (IsShown(name)) AllWindows().DestroyUI(name);
        return ItemWindowClient::Open(name, std::move(data));
    }
    Engine::SceneObject& OpenAlliance(int id) { return Open(UIName::GuildUI, Engine::MakeData(id)); }
    /// Into the field of this name, and presses the enter key.
    void TypeAndEnter(const Engine::SceneObject& window, std::string_view name, const std::string& text) {
        auto& field = Find<Engine::InputField>(window, name);
        field.ActivateInputField();
        world.Step();
        field.SetText(text);
        field.Submit();
        Settle();
    }
    static bool IsShown(UIName name) { return AllWindows().IsSettingExist(name) && AllWindows().IsShow(name); }
    /// The names of the alliances that the player sees.
    static std::vector<std::string> Names(const Engine::SceneObject& window, std::string_view name = "nameText") {
        std::vector<std::string> names;
        for (const auto* const text : window.GetAllInChildren<Engine::Text>())
            if (text->GetObject().Name() == name) names.push_back(text->GetText());
        std::ranges::sort(names);
        return names;
    }
    static bool IsSeen(const Engine::SceneObject& root, std::string_view name) {
        for (const auto* const found : root.GetAllInChildren<Engine::Transform>())
            if (found->GetObject().Name() == name) return true;
        return false;
    }

    int terns = 0, auks = 0, gulls = 0;
};

}  // namespace Standin
