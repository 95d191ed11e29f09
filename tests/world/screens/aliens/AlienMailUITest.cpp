/*
 * Feeds three alien reports, written as text, to one and the same mail window and reads back what
 * it shows. Show parses a report and calls Init again on the object made for the test, so the
 * second and third reports also prove that nothing of the one before is left. The helpers gather
 * texts from repeated views in child order.
 */
#include "world/screens/aliens/AlienMailUI.h"

#include "captains/screens/training/CaptainEXPItemUI.h"
#include "items/ItemWindowClient.h"
#include "protocol/messages/Mail.h"
#include "social/Records.h"
#include "views/items/ItemInfoBindView.h"

namespace Standin {
namespace {

using Social::Parsed;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class AlienMailUITest : public ItemWindowClient {
protected:
    void Show(const std::string& report) {
        mail.GetInChildren<AlienMailUI>()->Init(*Parsed<Wire::AlienReport>(report));
    }
    template <class View>
    std::vector<std::string> Texts(std::string_view name) const {
        std::vector<std::string> texts;
        for (const auto* const view : mail.GetAllInChildren<View>()) texts.push_back(Text(view->GetObject(), name));
        return texts;
    }
    // Picks the texts by object name, since the window holds many other Engine::Text components.
    std::vector<std::string> Details() const {
        std::vector<std::string> texts;
        for (const auto* const text : mail.GetAllInChildren<Engine::Text>())
            if (text->GetObject().Name() == "DetailTexts") texts.push_back(text->GetText());
        return texts;
    }

    Engine::SceneObject& mail = Make("AlienReport");
};

TEST_F(AlienMailUITest, MultipliesWhatTheAttackBrought) {
    // The multiplier of 2 doubles experience, 800 to 1,600 and 30 and 40 to 60 and 80, but leaves
    // the reward amounts at 3 and 4. The two fleets are added up: 1 + 10, 2 + 20, 3 + 30.
    Show(R"(battleResult: "{Mail_AlienDamaged}" alienId: 101 restHp: 5000 damage: 2000 damageMultiplier: 2
            playerExp: 800 playerName: "Tern" battleOffsetTime: 8640000 reward { id: 21 amount: 3 } reward { id: 22 amount: 4 }
            captain { id: 1 level: 2 quality: 1 exp: 30 } captain { id: 3 level: 2 quality: 1 exp: 40 }
            fleetDetail { damagedFleet: 1 lossFleet: 2 survivalFleet: 3 }
            fleetDetail { damagedFleet: 10 lossFleet: 20 survivalFleet: 30 })");
    EXPECT_EQ(Text(mail, "ResultText"), "You have damaged Lv. 1 Snapper.");
    EXPECT_THAT(Text(mail, "TimeText"), HasSubstr("2017"));
    EXPECT_EQ(Text(mail, "GetEXPText"), "+1,600");
    EXPECT_EQ(Text(mail, "AntiText"), "+2");
    EXPECT_THAT(Text(mail, "DamageRateText"), HasSubstr("2"));
    EXPECT_THAT(Texts<CaptainEXPItemUI>("EXPText"), ElementsAre("+60", "+80"));
    EXPECT_THAT(Texts<ItemInfoBindView>("count"), ElementsAre("3", "4"));
    EXPECT_THAT(Details(), ElementsAre("11", "22", "33"));
    // Both are shares of the alien's full 20,000: 5000 left is 25.00 percent, 2000 damage is 10.00
    // percent.
    EXPECT_THAT(Text(mail, "AlienHPText"), HasSubstr("25.00"));
    EXPECT_THAT(Text(mail, "DamageText"), HasSubstr("10.00"));

    Show("alienId: 302 damageMultiplier: 1");
    EXPECT_EQ(Text(mail, "AlienNameText"), "Hull crab");
    EXPECT_THAT(Texts<CaptainEXPItemUI>("EXPText"), IsEmpty());
    EXPECT_THAT(Texts<ItemInfoBindView>("count"), IsEmpty());
    EXPECT_THAT(Details(), ElementsAre("0", "0", "0"));

    // For this id the window shows the id in place of a name and the bare damage in place of a
    // percentage.
    Show("alienId: 99999 restHp: 70 damage: 30 damageMultiplier: 1 playerExp: 5");
    EXPECT_EQ(Text(mail, "AlienNameText"), "99999") << "not the one of the mail before";
    EXPECT_EQ(Text(mail, "GetEXPText"), "+5");
    EXPECT_EQ(Text(mail, "DamageText"), "30");
}

}  // namespace
}  // namespace Standin
