/*
 * Turns records from data into one batch for the InstantiateManager. Batch only builds it; copying
 * begins after it has been handed to AddInstantiateRecorder and its turn has come.
 */
#pragma once

#include "engine/template/Field.h"
#include "engine/template/Template.h"
#include "render/environment/InstantiateManager.h"

/// A copy that data asks the InstantiateManager for.
struct PlacedTemplate : Engine::Record {
    Engine::Field<std::shared_ptr<Engine::Template>> template_{this, "template"};
    Engine::Field<Engine::Vector3> localPosition{this, "localPosition"};
    Engine::Field<Engine::Quaternion> localRotation{this, "localRotation"};
    Engine::Field<Engine::Vector3> localScale{this, "localScale", Engine::Vector3::One()};

    static std::shared_ptr<InstantiateSetting> Batch(const Engine::FieldList<PlacedTemplate>& list,
                                                     Engine::Transform& parent, int perFrame, int priority) {
        auto batch = std::make_shared<InstantiateSetting>();
        batch->InstantiatePerFrame = perFrame;
        batch->priority = priority;
        batch->parent = parent;
        // The order of the list is kept. The records get no callbacks, and useTemplateTransform
        // stays false, so the placements given here apply.
        for (const auto& copy : list)
            batch->infos.push_back({copy->template_, copy->localPosition, copy->localRotation, copy->localScale, {}});
        return batch;
    }
};
