#pragma once

#include <memory>
#include <vector>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "ui/images/IconIdToSpriteCollection.h"

class PlayerPortraitTab;
class PlayerSystem;
class ScrollBarSnapHelper;

namespace TableManager {
class PortraitSetting;
}

/// An entry of the strip below.
class PortraitStripEntry : public Engine::Component {
public:
    const TableManager::PortraitSetting* Setting() const { return _setting; }
    virtual void SetPortraitSetting(const TableManager::PortraitSetting* setting) = 0;
    /// The strip has come to rest on it.
    virtual void OnSnap() = 0;

protected:
    /// Takes the row, and answers its picture.
    std::shared_ptr<Engine::Sprite> Take(const TableManager::PortraitSetting& setting);

    Engine::Field<PlayerPortraitTab> portraitTab{this, "portraitTab", Engine::Unset::StaysEmpty};

private:
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> icons{this, "icons"};
    const TableManager::PortraitSetting* _setting = nullptr;
};

/// Rows of the table of portraits side by side, of which the one that the strip rests on is chosen. It begins at the
/// player's own.
class PortraitStrip : public Engine::Component {
public:
    void OnSnap(int index);
    /// Nothing moves when the strip lacks it.
    void MoveToOwn();

    void OnStart() override;

protected:
    using Rows = std::vector<const TableManager::PortraitSetting*>;

    /// With copies of the hidden entry.
    void Fill(PortraitStripEntry& original, Rows rows);
    void MoveTo(const TableManager::PortraitSetting* row);
    /// 0 while the strip is empty.
    int CurrentId() const;

private:
    virtual int OwnId(const PlayerSystem& player) const = 0;

    Engine::Field<Engine::SceneObject> contentRoot{this, "contentRoot"};
    Engine::Field<ScrollBarSnapHelper> snapHelper{this, "snapHelper"};

    std::vector<Engine::Ref<PortraitStripEntry>> _entries;
    Rows _rows;
    int _currentIndex = 0;
};
