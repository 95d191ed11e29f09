#pragma once

#include <string>
#include <vector>

#include "engine/template/Field.h"
#include "engine/template/Template.h"

/// Shows copies of templates at fixed times after its start, once and without the EffectManager. A copy goes back to
/// the loader's pool within a second of its end.
class EffectSequencePlayer : public Engine::Component {
public:
    static constexpr float CheckEffectPlayEndPeriod = 1;

    struct EffectTimeData : Engine::Record {
        Engine::Field<float> playTime{this, "playTime"};
        Engine::FieldList<Engine::Transform> vfxRoots{this, "vfxRoots"};  ///< each gets a copy
    };
    struct EffectPlaySequence : Engine::Record {
        Engine::Field<std::shared_ptr<Engine::Template>> templateVFX{this, "templateVFX"};
        Engine::FieldList<EffectTimeData> playList{this, "playList"};
        // GenerateGroupInformation writes these.
        Engine::Field<std::string> effectKeyId{this, "effectKeyId"};
        Engine::Field<float> duration{this, "duration"};
    };

    Engine::FieldList<EffectPlaySequence> vfxPlayGroup{this, "vfxPlayGroup"};

    // The start calls both, unless a list was made before.
    /// Names each group after its template, and lets it last as long as its longest emission or clip.
    void GenerateGroupInformation();
    /// Makes the list of what is shown when.
    void ReorderPlayList();

    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    struct EffectPlayTimeShot {
        std::string effectKeyId;
        float playTime, endTime;
        std::vector<Engine::Ref<Engine::Transform>> vfxRoots;
        std::vector<Engine::Ref<Engine::SceneObject>> vfxInstances;
    };

    std::vector<EffectPlayTimeShot> vfxPlaySequences;  ///< by their times
    std::vector<std::size_t> playingQueue;             ///< places in that list
    std::size_t checkingEffectIndex = 0;
    double _timeStamp = 0;
    float playingCheckPeriod = CheckEffectPlayEndPeriod;
};
