/*
 * Puts two latches into one group, works them through selecting, closing, disabling and direct
 * writes, and checks which events fire and in what order. The latches' value events and the
 * group's selection event append to one shared list, so their relative order can be compared.
 * Reading that list empties it, so an expectation sees just what happened since the last reading.
 * The fade of the mark is checked by stepping the world's time by known amounts.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Image.h"
#include "engine/ui/UiWorld.h"
#include "ui/toggles/Latch.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// A latch that may refuse.
struct ShipLatch : Latch {
    bool CanSelect() const override { return isBuilt; }
    void Join(LatchGroup& group) {
        // The group is set while the latch is disabled, because enabling is the moment at which a
        // latch enters its group.
        SetEnabled(false);
        _group = group;
        SetEnabled(true);
    }
    Engine::Image& Mark() {
        if (!_mark) _mark = GetObject().Add<Engine::Image>();
        return static_cast<Engine::Image&>(*_mark);
    }
    BoolInvokeEvent& Changed() { return _onValueChanged; }
    bool isBuilt = true;
};
ENGINE_COMPONENT(ShipLatch);

class LatchTest : public testing::Test {
protected:
    LatchTest() {
        for (ShipLatch* latch : {&a, &b}) {
            latch->Changed().Add(latch, [this, latch](bool isOn) { Note(*latch, isOn ? "on" : "off"); });
            latch->Join(group);
        }
        group.OnLatchSelected().Add(&group, [this](Latch* latch) { Note(*latch, "selected"); });
    }
    void Note(const Latch& latch, const std::string& what) { notes.push_back(latch.GetObject().Name() + " " + what); }
    std::vector<std::string> Notes() { return std::exchange(notes, {}); }

    // Comes first because members initialise in order and the latches below are created under its
    // canvas.
    Engine::UiWorld world;
    LatchGroup& group = Engine::SceneObject::Create("group").Add<LatchGroup>();
    ShipLatch &a = Engine::SceneObject::Create("A", &world.canvas).Add<ShipLatch>(),
              &b = Engine::SceneObject::Create("B", &world.canvas).Add<ShipLatch>();
    std::vector<std::string> notes;
};

TEST_F(LatchTest, OneLatchOfAGroupIsOnAtATime) {
    a.Select();
    EXPECT_THAT(Notes(), ElementsAre("A selected", "A on"));
    b.Select();
    EXPECT_THAT(Notes(), ElementsAre("A off", "B selected", "B on"));
    b.Select();
    EXPECT_THAT(Notes(), IsEmpty());
    group.CloseAll();
    EXPECT_THAT(Notes(), ElementsAre("B off"));
    EXPECT_EQ(group.GetCurrent(), &b);
}

TEST_F(LatchTest, ALatchThatComesAlreadyOnTakesOverInSilence) {
    a.Select();
    b.SetEnabled(false);
    // Written straight into the field of a disabled latch, so no event tells of it. The Notes()
    // call after it throws away what a.Select() left.
    Engine::WriteField(b, "_isOn", Engine::Value(true));
    Notes();
    b.SetEnabled(true);
    EXPECT_THAT(Notes(), ElementsAre("A off"));
    EXPECT_EQ(group.GetCurrent(), &b);
    b.SetEnabled(false);
    EXPECT_EQ(group.GetCurrent(), nullptr);
    EXPECT_EQ(group.Latches().size(), 1u);
}

TEST_F(LatchTest, TheMarkFadesUnlessTheLatchCannotBeSelected) {
    a.Mark();
    a.RefreshGraphic(true);
    EXPECT_EQ(a.Mark().Tint().a, 0);
    a.Select();
    world.Step(0.1);
    EXPECT_NEAR(a.Mark().Tint().a, 0.5, 0.01);
    world.Step(0.2);
    EXPECT_EQ(a.Mark().Tint().a, 1);

    b.isBuilt = false;
    b.Select();
    EXPECT_FALSE(b.IsOn());
    b.Mark();
    b.SetIsOn(true);
    world.Skip(1);
    EXPECT_EQ(b.Mark().Tint().a, 0);
}

}  // namespace
