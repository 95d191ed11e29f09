/*
 * Gives tests of item windows a logged-in player, ways to set up stocks and windows, and ways to
 * read and press what is shown. A test usually sets the stock first, opens a window and waits for
 * it, and then works on the scene object it gets back. The lookups search below that object each
 * time, so they follow a window that rebuilds its rows.
 */
#pragma once

#include "items/ItemSystem.h"
#include "items/PromptedClient.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/StorageItemBind.h"
#include "ui/input/InputSlider.h"
#include "views/items/ItemContinueUseOrBuyView.h"
#include "views/items/StorageItemBindView.h"

namespace Standin {

/// A player who reads English and uses the windows of items.
class ItemWindowClient : public PromptedClient {
protected:
    // The texts must be loaded before the base class sets up the client, or its first windows
    // could be built without them. If loading fails, the assertion leaves here and the base set-up
    // does not run.
    void SetUp() override {
        Localization::LocalizationManager::LoadCustomResource("English", {});
        ASSERT_TRUE(world.PumpUntil(&Localization::LocalizationManager::IsLoadFinished));
        PromptedClient::SetUp();
    }

    static ItemSystem& Items() { return Get<ItemSystem>(); }
    static Utility::UI::UIManager& AllWindows() { return *Utility::UI::UIManager::Instance(); }
    static std::shared_ptr<StorageItemBind> EntryOf(int itemId) {
        return std::make_shared<StorageItemBind>(Items().GetItem(itemId), nullptr, "");
    }
    /// On both sides.
    void Own(int itemId, std::int64_t amount) {
        EXPECT_EQ(Pay(OnServer(), {{itemId, StockOf(OnServer(), itemId)}}), EErrorCode::eEC_Success);
        Grant({{itemId, amount}});
    }

    Engine::SceneObject& Open(UIName name, Engine::DataPtr data = nullptr) {
        AllWindows().Show(name, std::move(data));
        return Await(name);
    }
    // Throws instead of asserting, because a fatal assertion needs a function returning void; the
    // complaints go into the message to show why the window stayed away.
    Engine::SceneObject& Await(UIName name) {
        if (!world.PumpUntil([&] { return AllWindows().IsShow(name); }))
            throw std::runtime_error("it does not open: " + testing::PrintToString(world.complaints));
        Settle();
        return AllWindows().GetUI(name)->GetObject();
    }
    /// Lines of the kit on a screen of their own.
    Engine::SceneObject& Make(const std::string& lines) {
        return world.Service<Engine::Templates>().Read("Screen\n  " + lines, "test")->Instantiate();
    }

    /// Those that are shown, from the top.
    static std::vector<StorageItemBindView*> Rows(const Engine::SceneObject& window) {
        auto rows = window.GetAllInChildren<StorageItemBindView>();
        // Height grows upwards, hence the minus sign; rows at the same height keep their order in
        // the tree.
        std::ranges::stable_sort(rows, {}, [](auto* row) { return -row->GetTransform().Position().y; });
        return rows;
    }
    static std::vector<int> Listed(const Engine::SceneObject& window) {
        std::vector<int> ids;
        for (const auto* const row : Rows(window)) ids.push_back(row->id);
        return ids;
    }
    static Engine::SceneObject& Row(const Engine::SceneObject& window, int itemId) {
        for (auto* const row : Rows(window))
            if (row->id == itemId) return row->GetObject();
        throw std::out_of_range("there is no row of " + std::to_string(itemId));
    }
    /// The one that is shown; null when there is none.
    static ItemContinueUseOrBuyView* DialogIn(const Engine::SceneObject& window) {
        return window.GetInChildren<ItemContinueUseOrBuyView>();
    }
    static InputSlider& CountIn(const Engine::SceneObject& window) { return *window.GetInChildren<InputSlider>(); }
    static std::string Text(const Engine::SceneObject& root, std::string_view name) {
        return Find<Engine::Text>(root, name).GetText();
    }

    /// A button that the player sees.
    void Tap(const Engine::SceneObject& root, std::string_view name) {
        Engine::Button& button = Find<Engine::Button>(root, name);
        ASSERT_TRUE(button.GetObject().IsActive()) << name;
        button.Press();
        Settle();
    }
    // The dialog is checked first because it is dereferenced below. "confirm" names the label, and
    // the button sits on its parent.
    void ConfirmCount(const Engine::SceneObject& window, int count) {
        ASSERT_TRUE(DialogIn(window));
        CountIn(window).SetValue(count);
        Find<Engine::Text>(*DialogIn(window), "confirm").GetObject().Parent()->Get<Engine::Button>()->Press();
        Settle();
    }
};

}  // namespace Standin
