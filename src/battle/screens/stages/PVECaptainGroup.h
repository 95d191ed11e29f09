#pragma once

#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

class CaptainWithExpItem;
struct PVEResultInitData;

/// The captains of a stage that was won, with what they have learnt.
class PVECaptainGroup : public Engine::Component {
public:
    void SetData(const PVEResultInitData& initData);
    void Hide();

private:
    Engine::Field<CaptainWithExpItem> ShipItem{this, "ShipItem"};
    Engine::Field<Engine::SceneObject> NoCaptainText{this, "NoCaptainText"};

    RecordRows _rows;
};
