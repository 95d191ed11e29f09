#pragma once

#include <string>

#include "engine/template/Field.h"
#include "services/audio/AudioEventData.h"

namespace Newbie::Movie {

struct AudioInfo : Engine::Record {
    Engine::Field<float> second{this, "second"};
    Engine::Field<Utility::Audio::AudioEventData> audioEffectId{this, "audioEffectId"};
};

struct SubtitleInfo : Engine::Record {
    Engine::Field<float> beginSecond{this, "beginSecond"}, endSecond{this, "endSecond"};
    Engine::Field<std::string> content{this, "content"};  ///< a text key
};

/// A film with its sounds and subtitles; a settings asset.
class MovieFile : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::Field<std::string> videoPath{this, "videoPath"};
    Engine::FieldList<AudioInfo> audioEffect{this, "audioEffect"};
    Engine::FieldList<SubtitleInfo> subtitle{this, "subtitle"};
    Engine::Field<float> width{this, "width"}, height{this, "height"};
    Engine::Field<double> frameRate{this, "frameRate"};
    Engine::Field<bool> canSkip{this, "canSkip"};

    /// What is to be read at this moment; null for nothing.
    const SubtitleInfo* GetSubtitleByFrame(float second) const;
};

}  // namespace Newbie::Movie
