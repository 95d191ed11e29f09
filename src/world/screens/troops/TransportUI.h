#pragma once

#include "engine/ui/Button.h"
#include "ui/windows/UIRootHandler.h"

class PlayerPositionInfo;
class TransportRationGroup;
class UITextHandler;

/// Sends resources to the port of another member of the alliance. A part of them is lost as a tax.
class TransportUI : public Utility::UI::UIRootHandler {
public:
    struct TransportUIInitData : Engine::Data {
        TransportUIInitData(std::uint64_t id, int x, int y, std::string name)
            : AreaObjID(id), X(x), Y(y), Name(std::move(name)) {}

        // Of the receiver's port.
        std::uint64_t AreaObjID;
        int X, Y;
        std::string Name;
    };

    void OnShow() override;
    void OnHide() override;

    void SendFleet();
    /// All resources together, as they leave the port.
    void SetResourceAmountText(int total);

private:
    void Init(std::shared_ptr<TransportUIInitData> data);
    void SetTaxRateText();
    void StopListening();
    static Engine::Vector2 GetPlayerPosition();

    Engine::Field<PlayerPositionInfo> _playerInfo{this, "_playerInfo"};
    Engine::Field<UITextHandler> _taxText{this, "_taxText"};
    Engine::Field<UITextHandler> _transportAmountText{this, "_transportAmountText"};
    Engine::Field<UITextHandler> _speedRateText{this, "_speedRateText"};
    Engine::Field<UITextHandler> _durationText{this, "_durationText"};
    Engine::Field<Engine::Button> _doTransport{this, "_doTransport", &TransportUI::SendFleet};
    Engine::Field<TransportRationGroup> _transportRationGroup{this, "_transportRationGroup"};

    int _transportValue = 0;
    std::uint64_t _targetAreaId = 0;  ///< 0 without a receiver
    std::shared_ptr<TransportUIInitData> _transportData;
    Counted<EventListener> _taxRateListener, _maxTransportListener;
};
