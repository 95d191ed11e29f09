#pragma once

#include "engine/view/DetailGroup.h"
#include "engine/view/MeshRenderer.h"

/// One coarser level of a part of a ship.
struct LOD_Data : Engine::Record {
    Engine::Field<float> screenRelativeTransitionHeight{this, "screenRelativeTransitionHeight"};
    Engine::Field<float> fadeTransitionWidth{this, "fadeTransitionWidth"};
    Engine::FieldList<Engine::MeshRenderer> anotherrenderers{this, "anotherrenderers"};
};

/// The levels of detail of a part of a ship, as the designers set them.
struct LODs_Data : Engine::Record {
    Engine::Field<std::string> PartName{this, "PartName"};  ///< "Body", "Armor", "Engine", "Other" or "Weapon"
    Engine::Field<bool> animateCrossFading{this, "animateCrossFading"};
    Engine::Field<Engine::DetailGroup::Fading> LODFadeMode{this, "LODFadeMode", Engine::DetailGroup::Fading::CrossFade};
    Engine::Field<LOD_Data> lod1{this, "lod1"};
    Engine::Field<LOD_Data> lod2{this, "lod2"};
};
