#pragma once

#include <string>

#include "core/singleton/Singleton.h"
#include "engine/loop/Routine.h"
#include "services/localisation/TextParameter.h"

class HintUi;

/// Picks the icon of a hint.
NAMED_ENUM(HintType, System = 0, ItemUse, GuildHelp, GuildGift, PortTrade, Mission, War, Newbie);

/// Shows short texts that float over everything and fade by themselves:
///
///     HintManager::PushHintMessage("Message_100122");
///     HintManager::PushHintMessage(HintType::ItemUse, "{Message_100073}", {item.name, count});
class HintManager : public Singleton<HintManager> {
public:
    using Parameters = Localization::TextParameters;

    /// The message is a key or a text with keys in braces, into which the parameters are filled.
    static void PushHintMessage(HintType hintType, const std::string& msg, const Parameters& param = {});
    static void PushHintMessage(const std::string& msg, const Parameters& param = {}) {
        PushHintMessage(HintType::System, msg, param);
    }

    /// While it is set, hints are dropped.
    bool lockShow = false;

    /// Ends when hints can be shown.
    Engine::Routine Initialize();
    /// The window is there. False when there is another one already.
    bool SetHintUi(HintUi& hintUi);

protected:
    void OnAwake() override;

private:
    Engine::Ref<HintUi> _hintUi;
    bool _isInitialized = false;
};
