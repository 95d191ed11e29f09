#pragma once

#include <memory>

#include "engine/template/Field.h"

class ActivitySourceInfo;
class LanguageSwitcher;
class ScoreSourceDetail;
namespace Engine {
class Image;
}

/// One group of the ways to earn an activity's points. A click shows and hides them.
class ScoreSourceButton : public Engine::Component {
public:
    void Set(int groupId, std::shared_ptr<ActivitySourceInfo> sources);
    void OnClick();

private:
    Engine::Field<LanguageSwitcher> SourceText{this, "SourceText"};
    Engine::Field<ScoreSourceDetail> SourceDetail{this, "SourceDetail"};
    Engine::Field<Engine::Image> SourceIcon{this, "SourceIcon"};

    std::shared_ptr<ActivitySourceInfo> _sourceInfos;
};
