#pragma once

#include "engine/ui/RectTransform.h"
#include "ui/lists/ListScrollRect.h"

/// Shows cells in a list, several in each row.
class GridViewContentFiller : public Engine::Component, public IContentFiller {
public:
    enum class Direction {
        Vertical,    ///< rows from top to bottom, cells from left to right
        Horizontal,  ///< columns from left to right, cells from top to bottom
    };

    /// Around and between the cells of a row.
    struct Padding : Engine::Record {
        Engine::Field<int> top{this, "top"};
        Engine::Field<int> bottom{this, "bottom"};
        Engine::Field<int> right{this, "right"};
        Engine::Field<int> left{this, "left"};
        Engine::Field<int> gap{this, "gap"};
    };

    /// Knows the cells.
    class IGridViewContentFiller {
    public:
        virtual int GetItemCount() = 0;
        /// Answers the filled view of a cell: `obj`, which was in this place before, or a new one when it is null.
        virtual Engine::RectTransform* GetListItem(int index, Engine::RectTransform* obj) = 0;
        virtual Engine::Vector2 GetMinWidthAndHeight(int index) = 0;

    protected:
        ~IGridViewContentFiller() = default;
    };

    Engine::Field<Direction> direction{this, "direction"};
    /// Carries the cells' owner; when it is not set, the nearest one above serves.
    Engine::Field<Engine::SceneObject> gridViewContentFillerSceneObject{this, "gridViewContentFillerSceneObject",
                                                                        Engine::Unset::StaysEmpty};
    Engine::Field<ListScrollRect> listView{this, "listView"};
    Engine::Field<int> numPerRow{this, "numPerRow", 1};
    Engine::Field<Padding> padding{this, "padding"};

    /// Makes all views anew.
    void Rebuild();
    /// Shows the cells as they are now.
    void Refresh();
    void Refresh(const Padding& newPadding);

    int GetItemCount() override;
    int GetItemType(int) override { return 0; }
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* row) override;

private:
    /// Null when there is none.
    IGridViewContentFiller* FindCells() const;
    Engine::SceneObject& MakeRow() const;
    /// Shows a cell in its place in a row, or hides what was there when there is no such cell.
    void FillPlace(Engine::RectTransform& row, int place, int index);

    Engine::Ref<IGridViewContentFiller> _gridViewContentFiller;
};
