/*
 * Checks how alliance flags are composed into the slots of one shared texture and shown from
 * there. Tests ask the manager to generate flags, let frames pass so that pictures load and slots
 * are filled, and read the pixels back. Equal flags share a slot, and a slot can pass to another
 * flag once nobody holds it. The last two tests compare drawing by graphics card with drawing by
 * processor and try the rule for single pixels.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "alliance/GuildChangeEvents.h"
#include "alliance/flags/FlagWorld.h"
#include "alliance/flags/IFlagMixer.h"
#include "alliance/flags/TextureTool.h"
#include "engine/view/MeshRenderer.h"
#include "opengl/Offscreen.h"
#include "views/flags/FlagRequester.h"

namespace {

using Engine::Pixel;
using Engine::Vector2;
using testing::ElementsAre;

class FlagManagerTest : public testing::Test, public FlagWorld {
protected:
    // A flag without a slot gives -1, as the ready-made one does below.
    static int SlotOf(int guildId) {
        int slot;
        Flags().GetGuildFlagSpace(guildId, slot);
        return slot;
    }
    /// Beside the logo: 'r', 'g' or 'b' for its strongest part, and ' ' where nothing is.
    static char ClothAt(Vector2 offset) {
        // Reads column 30 of row 110 in a slot 128 pixels wide. A colour must lead the next part
        // by more than 90: with 200, 100 and 0 the answer is 'r', since 200 > 190. A colour
        // without such a lead gives '?', which no test expects, so it cannot pass for an empty
        // slot.
        const Pixel cloth = SlotAt(offset).pixels[110 * 128 + 30];
        return cloth.a == 0             ? ' '
               : cloth.r > cloth.g + 90 ? 'r'
               : cloth.g > cloth.b + 90 ? 'g'
               : cloth.b > cloth.r + 90 ? 'b'
                                        : '?';
    }
    static FlagRequester& AddRequester(int guildId) {
        Engine::SceneObject& object = Engine::SceneObject::Create("flag");
        object.Add<Engine::MeshRenderer>();
        auto& requester = object.Add<FlagRequester>();
        requester.SetGuildId(guildId);
        return requester;
    }
    static char ShownBy(const FlagRequester& requester) {
        return ClothAt(requester.GetObject().Get<Engine::MeshRenderer>()->SharedMaterial()->AreaOffset("_MainTex"));
    }
};

TEST_F(FlagManagerTest, EqualFlagsShareASlotAndEachIsAnnounced) {
    std::vector<int> announced;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<DoCheckGuildFlagEvent>(
        [&](DoCheckGuildFlagEvent& event) { announced.push_back(event.GuildId); });
    // A flag of this type gets no slot and no offset of its own, but it is announced like the
    // others.
    const auto readyMade = Flag(4, 0);
    readyMade->flagType = 1;
    for (const auto& flag : {Flag(1, 0), Flag(2, 33), Flag(3, 0), readyMade}) Flags().Generate(flag);
    Settle();
    EXPECT_THAT(announced, ElementsAre(1, 2, 3, 4));
    // Guilds 1 and 3 have the same shape, logo and hue and so share slot 0.
    EXPECT_THAT((std::array{SlotOf(1), SlotOf(2), SlotOf(3), SlotOf(4)}), ElementsAre(0, 1, 0, -1));
    EXPECT_EQ(ClothAt(Flags().GetGuildOffset(3)), 'r');
    EXPECT_EQ(ClothAt(Flags().GetGuildOffset(2)), 'g');
    EXPECT_EQ(ClothAt(Flags().GetGuildOffset(4)), ' ');
    EXPECT_EQ(SlotAt({}).pixels[0].a, 0) << "beside the shape";

    std::vector<Vector2> mapped;
    // Slot 1 begins at 0.125 and a slot is 128 / 1024 = 0.125 wide. The corner 1, 0.5 therefore
    // becomes 0.125 + 0.125 = 0.25 and 0.5 * 0.125 = 0.0625.
    EXPECT_TRUE(Flags().Fetch(2, {{0, 0}, {1, 0.5f}}, mapped));
    EXPECT_THAT(mapped, ElementsAre(Vector2{0.125f, 0}, Vector2{0.25f, 0.0625f}));
    // A failed fetch replaces the earlier results with one zero vector for the one point given.
    EXPECT_FALSE(Flags().Fetch(4, {{1, 1}}, mapped));
    EXPECT_THAT(mapped, ElementsAre(Vector2()));
    EXPECT_THAT(complaints, ElementsAre());
}

TEST_F(FlagManagerTest, TheSixtyFirstFlagTakesOnlyASlotThatNobodyHolds) {
    // The hues run from 0 to 59, so no two flags are equal and each takes a slot of its own.
    for (int id = 1; id <= 60; ++id) Flags().Generate(Flag(id, id - 1));
    FlagRequester& seen = AddRequester(1);
    FlagRequester& hidden = AddRequester(2);
    Flags().Generate(Flag(2, 1));  // which must not add a second hold
    Settle();
    // Being out of sight releases the hold on guild 2's flag, whereas the other requester keeps
    // guild 1's. The newcomer must therefore pass over slot 0 and take slot 1.
    hidden.DoBecameInvisible();
    Flags().Generate(Flag(61, 66));
    Settle();
    EXPECT_EQ(ShownBy(seen), 'r');
    EXPECT_EQ(SlotOf(61), 1);
    EXPECT_FALSE(Flags().HasGuildFlag(2));
    hidden.DoBecameVisible();
    // Guild 2's flag is gone, and showing the requester again does not bring it back. It stays
    // blank through 40 frames until the flag is generated anew.
    for (int wait = 0; wait < 4; ++wait) Settle();
    EXPECT_EQ(ShownBy(hidden), ' ');
    Flags().Generate(Flag(2, 33));
    Settle();
    EXPECT_EQ(ShownBy(hidden), 'g');

    seen.GetObject().Destroy();
    // The step lets the destroyed requester give up its hold before unused flags are cleared.
    // Guild 2's flag is still held and has to survive.
    Step();
    Flags().ClearUnusedFlag();
    EXPECT_FALSE(Flags().HasGuildFlag(1));
    EXPECT_TRUE(Flags().HasGuildFlag(2));
}

TEST_F(FlagManagerTest, WhileAllSlotsAreHeldANewFlagShowsNothing) {
    for (int id = 1; id <= 61; ++id) {
        Flags().Generate(Flag(id, id));
        EXPECT_EQ(Flags().GetGuildOffset(id) == FlagManager::BlankOffset, id == 61);
    }
    // The tenth flag is in slot 9. With eight slots to a row that is the second column of the
    // second row, so both parts are 1 / 8.
    EXPECT_EQ(Flags().GetGuildOffset(10), (Vector2{0.125f, 0.125f}));
}

struct NotingMixer : Engine::Tracked, IFlagMixer {
    void SetShape(int tableId) override {
        // Notes whether the pictures were there at the very moment of the call, which a check
        // after Settle could not tell.
        hadPictures = FlagWorld::Flags().GetFlagImage(tableId) && FlagWorld::Flags().GetFlagImage(503);
    }
    void SetIcon(int) override {}
    void SetHue(float given) override { hue = given; }
    bool hadPictures = false;
    float hue = 0;
};

TEST_F(FlagManagerTest, WidgetsAreSetOnceAllPicturesAreThere) {
    NotingMixer mixer;
    // The temporary mixer is destroyed at the end of this statement, while its request is still
    // waiting. The manager has to notice this and not call it.
    Flags().RequestFlagMix(*std::make_unique<NotingMixer>(), Flag(1, 10));
    Flags().RequestFlagMix(mixer, Flag(1, 50));
    Settle();
    EXPECT_TRUE(mixer.hadPictures);
    EXPECT_EQ(mixer.hue, 0.5f);
}

TEST(FlagDrawing, TheGraphicsCardComposesTheSameAsTheProcessor) {
    std::vector<Pixel> atlases[2];
    // The first pass draws by processor and the second by graphics card, each in a fresh world, so
    // nothing carries over.
    for (const bool isDrawn : {false, true}) {
        FlagWorld world;
        if (isDrawn) Engine::DrawOffscreen(world);
        // The hues are all different, since 37 and 100 share no factor, and each of the twelve
        // pairs of shape and logo occurs twice. Flag 5, for example, has hue 185 % 100 = 85, shape
        // 203 and logo 302.
        for (int id = 0; id < 24; ++id)
            world.Flags().Generate(world.Flag(id, id * 37 % 100, 201 + id % 3, 301 + id / 3 % 4));
        world.Settle();
        atlases[isDrawn] = world.Atlas().pixels;
    }
    int largest = 0;
    for (std::size_t i = 0; i < atlases[0].size(); ++i)
        for (const auto part : {&Pixel::r, &Pixel::g, &Pixel::b, &Pixel::a})
            largest = std::max(largest, std::abs(atlases[0][i].*part - atlases[1][i].*part));
    // The two ways may round differently, so a part may differ by up to 2 of 255.
    EXPECT_LE(largest, 2);
}

TEST(TextureTool, DyesTheHalfTransparentPartsOfAShapeUnderTheLogo) {
    struct Case {
        Pixel shape, logo, expected;
    };
    // The colour is not zero although nothing is visible, so the test would notice if it leaked
    // into the result.
    constexpr Pixel None{9, 9, 9, 0};
    // A visible logo pixel wins whatever lies beneath. Otherwise a shape with an alpha of 64 is
    // dyed, while 63 and 192 stay outside the range and pass unchanged. Dyeing multiplies 200 by
    // 1, 0.5 and 0 to give 200, 100, 0, and doubles the alpha from 64 to 128.
    for (const Case& c :
         {Case{{200, 200, 200, 100}, {1, 2, 3, 4}, {1, 2, 3, 4}}, Case{None, None, {0, 0, 0, 0}},
          Case{{200, 200, 200, 192}, None, {200, 200, 200, 192}}, Case{{200, 200, 200, 63}, None, {200, 200, 200, 63}},
          Case{{200, 200, 200, 64}, None, {200, 100, 0, 128}}}) {
        // The logo has just two rows, yet the last pixel of the result, the one that is read,
        // still lies under it.
        Engine::Texture shape(128, 128), logo(128, 2);
        shape.pixels.assign(128 * 128, c.shape);
        logo.pixels.assign(128 * 2, c.logo);
        EXPECT_EQ(Utility::Texture::TextureTool::Combine(shape, {1, 0.5f, 0, 1}, logo)->pixels.back(), c.expected);
    }
}

}  // namespace
