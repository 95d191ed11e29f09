#pragma once

#include <memory>
#include <string>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class LanguageSwitcher;
namespace CommonUtility::EventSystem {
template <class T>
class PropertyListener;
}
namespace Engine {
class Image;
}

/// What the tiles of researches, of their groups and of talents share: a picture and a name.
class SubjectTile : public BaseComponent {
protected:
    void ShowSubject(const std::string& nameKey, const std::string& iconPath);
    /// Stands behind the name while developers have it shown.
    void SetDebugId(int id);

private:
    void OnDebugInfo(bool wasOn, bool isOn);

    Engine::Field<Engine::Image> Icon{this, "Icon"};
    Engine::Field<LanguageSwitcher> NameText{this, "NameText"};

    std::string _iconPath;  ///< of the picture that is wanted now
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<bool>> _listener;
    int _debugId = 0;
};
