/*
 * Pins a few event, state, switch and bus IDs to fixed numbers and checks that Find looks event
 * names up without regard to case.
 */
#include "services/audio/SoundIds.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace SoundIds {
namespace {

TEST(SoundIdsTest, IdsAreThoseOfTheSoundProject) {
    EXPECT_EQ(EVENTS::INIT, 1355168291);
    EXPECT_EQ(EVENTS::BGM_OFF, 2042995151);
    EXPECT_EQ(EVENTS::UI_GENERAL, 1222112018);
    EXPECT_EQ(STATES::BGM::GROUP, 412724365);
    EXPECT_EQ(SWITCHES::MAINCHARACTER_VOICE::GROUP, 2272181420);
    EXPECT_EQ(BUSSES::MASTER_AUDIO_BUS, 3803692087);
}

TEST(SoundIdsTest, TablesNameEventsInAnyCase) {
    EXPECT_EQ(EVENTS::Find("UI_GENERAL"), EVENTS::UI_GENERAL);
    EXPECT_EQ(EVENTS::Find("Voice_Teach_3_21"), EVENTS::VOICE_TEACH_3_21);
    // A space does not stand for an underscore, and an unknown name gives no ID.
    for (const char* const other : {"", "ui general", "MASTER"}) EXPECT_EQ(EVENTS::Find(other), std::nullopt) << other;
}

}  // namespace
}  // namespace SoundIds
