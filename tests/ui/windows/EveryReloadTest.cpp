// Loses the connection under every window, lets the world move on meanwhile, and compares what is seen afterwards with
// the same window opened anew.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <regex>

#include "app/subsystems/SystemManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "samples/Meanwhile.h"
#include "samples/Sample.h"
#include "tools/standin/Server.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/toggles/Latch.h"
#include "ui/windows/UIManager.h"

namespace Utility::UI {
namespace {

using Lines = std::multiset<std::string>;

/// Texts without the times that run by themselves.
std::string WithoutClocks(const std::string& text) {
    static const std::regex clock(R"(\d+(:\d\d)+|\d+ min ago)");
    return std::regex_replace(text, clock, "#");
}

bool IsEffect(const Engine::Image& image) {
    return image.GetSprite()->name == "halo" || image.GetObject().Name() == "glow";
}

/// What can be seen and pressed, whatever the order of the rows.
Lines Seen(const UIRootHandler& window) {
    Lines lines;
    for (const auto* const graphic : window.GetObject().GetAllInChildren<Engine::Graphic>()) {
        if (!graphic->IsActiveAndEnabled()) continue;
        const std::string& name = graphic->GetObject().Name();
        if (const auto* const text = dynamic_cast<const Engine::TextGraphic*>(graphic);
            text && !text->GetText().empty())
            lines.insert(name + " \"" + WithoutClocks(text->GetText()) + "\"");
        const auto* const image = dynamic_cast<const Engine::Image*>(graphic);
        if (image && image->GetSprite() && !IsEffect(*image))
            lines.insert(name + " [" + image->GetSprite()->name + "]");
    }
    for (const auto* const widget : window.GetObject().GetAllInChildren<Engine::Selectable>())
        if (widget->IsActiveAndEnabled()) {
            const auto* const toggle = dynamic_cast<const Engine::Toggle*>(widget);
            lines.insert(widget->GetObject().Name() + (widget->IsInteractable() ? " usable" : " unusable") +
                         (toggle && toggle->IsOn() ? ", on" : ""));
        }
    return lines;
}

/// Whether they differ only in numbers that grow by themselves.
bool IsSameAMomentLater(const std::string& one, const std::string& other) {
    static const std::regex number(R"([\d,]*\d)");
    constexpr double MostGrowth = 0.01;
    if (std::regex_replace(one, number, "") != std::regex_replace(other, number, "")) return false;
    const auto valuesIn = [](const std::string& line) {
        std::vector<double> values;
        for (std::sregex_iterator found(line.begin(), line.end(), number), end; found != end; ++found) {
            std::string digits = found->str();
            std::erase(digits, ',');
            values.push_back(std::stod(digits));
        }
        return values;
    };
    return std::ranges::equal(valuesIn(one), valuesIn(other),
                              [](double a, double b) { return std::abs(a - b) <= MostGrowth * std::max(a, b); });
}

constexpr UIName NeverOpenedAnew[] = {
    UIName::DebugUI, UIName::PMUI,  // open only at the second call
    UIName::NestedActivityUI,       // forgets which activity it was opened for
};

/// What stays although the window would open with something else: the player has it in hand.
struct Kept {
    UIName window;
    std::string_view names;  ///< of the objects; empty for all
};
constexpr Kept InHand[] = {
    {UIName::ShelterUI, "NumberText ShipInShelterCountText ShipInShelterCountText2"},  // the ships that he has chosen
    {UIName::FleetUI, "CapacityText FleetInfoValues"},                                 // the stored fleet that he edits
    {UIName::ShipyardEquipUI, "level"},                                                // the ship that he looks at
    {UIName::GuildUI, "AttackToggle DefenseToggle"},                                   // one of two pages
    {UIName::GovermentUI, "Hightlight mark"},                                          // the quest that he looks at
    {UIName::PowerTowerStorageUI, "Label newText"},                                    // new until they were seen once
    {UIName::PowerTowerEquipUI, "Label newText"},
    {UIName::MedalLinkUI, "owned"},  // whoever opens it tells the amount
    {UIName::PVESweepUI, ""},        // what he has just won
    {UIName::PowerUpUI, ""},         // passes by
    {UIName::PiggyPopUI, ""},        // passes by
    {UIName::StorePopUI, ""},        // an offer that the server does not know
    {UIName::StoreMenuUI, ""},       // closes with the next change of the items
};

Lines WithoutThoseInHand(Lines lines, UIName window) {
    for (const auto& [name, objects] : InHand)
        if (name == window)
            std::erase_if(lines, [&objects = objects](const std::string& line) {
                const std::string object = line.substr(0, line.find(' '));
                return objects.empty() ||
                       (" " + std::string(objects) + " ").find(" " + object + " ") != std::string::npos;
            });
    return lines;
}

/// What only one of them has.
std::pair<Lines, Lines> Difference(Lines one, Lines other) {
    for (auto line = one.begin(); line != one.end();) {
        auto same = other.find(*line);
        if (same == other.end())
            same = std::ranges::find_if(other, [&](const auto& text) { return IsSameAMomentLater(text, *line); });
        if (same == other.end()) {
            ++line;
        } else {
            other.erase(same);
            line = one.erase(line);
        }
    }
    return {one, other};
}

class EveryReload : public testing::TestWithParam<std::size_t> {
protected:
    struct Tab {
        bool isOn;
        std::function<void()> choose;
    };

    /// Opens the window anew, and turns to one of its pages.
    bool Open(std::size_t page) {
        UIManager& windows = *UIManager::Instance();
        if (windows.IsSettingExist(_name) && windows.GetUI(_name)->InitData()) _data = windows.GetUI(_name)->InitData();
        windows.DestroyUI(_name, true, false);
        _stage->Step();
        windows.Show(_name, _data);
        Rest();
        const auto pages = Pages();
        if (page >= std::max<std::size_t>(pages.size(), 1)) return false;
        if (page > 0) pages[page]->Press();
        Rest();
        return windows.IsShow(_name);
    }
    std::vector<Engine::Toggle*> Pages() const {
        constexpr std::size_t Most = 7;
        std::vector<Engine::Toggle*> pages;
        if (!UIManager::Instance()->IsShow(_name)) return pages;
        for (auto* const toggle : UIManager::Instance()->GetUI(_name)->GetObject().GetAllInChildren<Engine::Toggle>())
            if (toggle->Group() && toggle->IsActiveAndEnabled() && toggle->IsInteractable() && pages.size() < Most)
                pages.push_back(toggle);
        return pages;
    }
    std::vector<Tab> Tabs() const {
        std::vector<Tab> tabs;
        for (auto* const page : Pages()) tabs.push_back({page->IsOn(), [page] { page->Press(); }});
        if (UIManager::Instance()->IsShow(_name))
            for (auto* const latch : UIManager::Instance()->GetUI(_name)->GetObject().GetAllInChildren<Latch>())
                tabs.push_back({latch->IsOn(), [latch] { latch->Select(); }});
        return tabs;
    }
    /// The player keeps the tab that he was on, whichever the window would open on now.
    void TurnTo(const std::vector<Tab>& before) {
        for (std::size_t place = 0; place < before.size(); ++place)
            if (const auto tabs = Tabs(); before[place].isOn && place < tabs.size() && !tabs[place].isOn) {
                tabs[place].choose();
                Rest();
            }
    }
    Lines Shown() const {
        const UIManager& windows = *UIManager::Instance();
        return windows.IsShow(_name) ? WithoutThoseInHand(Seen(*windows.GetUI(_name)), _name) : Lines();
    }
    void Rest() {
        _stage->Settle();
        for (int frame = 0; frame < 12; ++frame) _stage->Step(0.08);
        _stage->Settle();
    }

    std::optional<Samples::Stage> _stage;
    UIName _name{};
    Engine::DataPtr _data;
};

TEST_P(EveryReload, ShowsWhatItWouldShowIfOpenedAnew) {
    _stage.emplace(Samples::All()[GetParam()]);
    const auto* const sample = _stage->Window().Get<UIRootHandler>();
    if (!_stage->server) GTEST_SKIP() << "It is shown without a server";
    if (!sample || sample->uiName() == UIName::None) GTEST_SKIP() << "The window manager does not know it";
    ASSERT_TRUE(sample->IsVisible());
    _name = sample->uiName();
    _data = sample->InitData();
    if (std::ranges::count(NeverOpenedAnew, _name) > 0) GTEST_SKIP() << "It cannot be opened anew";
    Standin::Player& player = _stage->server->PlayerOf(Samples::Stage::Account);
    std::size_t page = 0;
    for (; Open(page); ++page) {
        SCOPED_TRACE(page);
        _stage->server->Cut(player);
        ASSERT_TRUE(_stage->PumpUntil([] { return !Subsystems::SystemManager::Instance()->IsGameConnected(); }));
        Samples::LetTheWorldMoveOn(player);
        Rest();
        const Lines after = Shown();
        const std::vector<Tab> tabs = Tabs();
        Open(page);
        TurnTo(tabs);
        const auto [gone, missing] = Difference(after, Shown());
        EXPECT_THAT(gone, testing::IsEmpty()) << "not seen when it is opened anew";
        EXPECT_THAT(missing, testing::IsEmpty()) << "seen only when it is opened anew";
    }
    EXPECT_GT(page, 0u) << "it does not open anew";
}

INSTANTIATE_TEST_SUITE_P(EveryWindow, EveryReload, testing::Range(std::size_t(0), Samples::All().size()),
                         [](const auto& test) {
                             return Samples::All()[test.param].window + "_" + Samples::All()[test.param].mode;
                         });

}  // namespace
}  // namespace Utility::UI
