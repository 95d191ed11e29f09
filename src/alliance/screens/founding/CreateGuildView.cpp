/*
 * Takes a name, a short name and a bulletin, and asks the guild system to found an alliance. Show
 * sets the price and the hints and has to come before confirming, since the gold test and the
 * purchase check use the price it stores. Typing updates the counter and the confirm button.
 * OnClickConfirm tests the texts and the gold, the purchase check leads to Found, and the answer
 * comes back as an event that OnRecvCreateGuildResult turns into a message.
 */
#include "alliance/screens/founding/CreateGuildView.h"

#include "account/sdk/AppEvent.h"
#include "alliance/GuildAnswerEvents.h"
#include "alliance/model/GuildInfo.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Utf8.h"
#include "items/MessageBoxUtility.h"
#include "player/filter/ForbiddenKeyHandler.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/player/WordSettings.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(CreateGuildView);

namespace {

// The length goes into the localised placeholder; a field whose placeholder has no
// LanguageSwitcher is left alone.
void ShowLengthHint(const Engine::InputField& field, const char* length) {
    if (auto* const hint = field.placeholder->GetObject().Get<LanguageSwitcher>())
        hint->SetStringKey("{UI_Guild_CreateGuild_5}", {length});
}

const char* AnswerToFounding(EGuildResultCreate result) {
    switch (result) {
        using enum EGuildResultCreate;
        case eGRC_Success:
            return "UI_Guild_CreateGuildView_7";
        case eGRC_AlreadyJoinGuild:
            return "UI_Guild_CreateGuildView_8";
        case eGRC_LevelNotEnough:
            return "UI_Guild_CreateGuildView_9";
        case eGRC_DiamondNotEnough:
            return "UI_Guild_CreateGuildView_10";
        case eGRC_NameDuplicate:
            return "UI_Guild_CreateGuildView_4";
        case eGRC_ShortNameDuplicate:
            return "UI_Guild_CreateGuildView_5";
        case eGRC_NameLengthError:
            return "UI_Guild_CreateGuildView_11";
        case eGRC_ShortNameLengthError:
            return "UI_Guild_CreateGuildView_12";
        case eGRC_BulletinLengthError:
            return "UI_Guild_CreateGuildView_13";
        // Both errors concern the full name and share one text.
        case eGRC_NameFormateError:
        case eGRC_EmojiNameError:
            return "UI_Guild_CreateGuildView_14";
        case eGRC_ShortNameFormateError:
            return "UI_Guild_CreateGuildView_15";
        case eGRC_InvalidNameError:
            return "eEC_Guild_InvalidName";
        // Results without a text of their own still give the player an answer.
        default:
            return "UI_Guild_Feedback_17";
    }
}

}  // namespace

void CreateGuildView::OnStart() {
    HOTFIX(OnStart);
    // The event type follows from the handler's parameter.
    RegisterListener(&CreateGuildView::OnRecvCreateGuildResult);
}

void CreateGuildView::Show() {
    HOTFIX(Show);
    _requireGold = TableManager::ParameterSettings::SingleSetting().CreatGuildRequirement;
    CostText->SetText(Core::Format("{0:#,0}", _requireGold));
    GuildName->SetValidator(this, &TableManager::EmojiFilterSettings::OnValidateInput);
    ShowLengthHint(*GuildName, "4~16");
    ShowLengthHint(*AbbreGuildName, "4");
    // The fields may still hold earlier text, so the counter and the button are set here and not
    // only on typing.
    OnInputText();
    CheckConfirmButton();
}

// Writing.

void CreateGuildView::OnInputText() {
    HOTFIX(OnInputText);
    PublicInfoCount->SetStringKey("UI_Guild_CreateGuild_7", {Engine::Utf16Length(PublicInfo->GetText()), "256"});
}

void CreateGuildView::CheckConfirmButton() {
    HOTFIX(CheckConfirmButton);
    // Lengths are in UTF-16 units, so a character beyond the basic plane counts as two: "ABC" with
    // the smiley U+1F600 makes 5 and fails as a short name, while "ABCD" makes 4 and passes.
    constexpr int ShortestName = 4, ShortName = 4;
    ConfirmButton->SetInteractable(Engine::Utf16Length(GuildName->GetText()) >= ShortestName &&
                                   Engine::Utf16Length(AbbreGuildName->GetText()) == ShortName);
}

void CreateGuildView::OnClickBack() {
    HOTFIX(OnClickBack);
    GetObject().SetActive(false);
}

// Founding.

void CreateGuildView::OnClickConfirm() {
    HOTFIX(OnClickConfirm);
    const std::string &name = GuildName->GetText(), &shortName = AbbreGuildName->GetText();
    // Runs a check on both names; one hit is enough to stop.
    const auto either = [&](bool (*check)(const std::string&)) { return check(name) || check(shortName); };
    if (name.empty()) return ShowMessage("UI_Guild_CreateGuildView_2");
    if (shortName.empty()) return ShowMessage("UI_Guild_CreateGuildView_3");
    if (either(&ForbiddenKeyHandler::CheckIllegalWord)) return ShowMessage("Message_100122");
    if (either(&ForbiddenKeyHandler::CheckCustomName)) return ShowMessage("Message_100137");
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Exactly the price is enough: with a price of 500, 500 passes and 499 stops. Without a
    // PlayerSystem this test is skipped.
    if (player && player->Gold().Value() < _requireGold) return MessageBoxUtility::GoldNotEnough();
    if (!GetSubsystem<GuildSystem>()) return Debug::LogError("GuildSystem doesn't ready!");
    // Nothing is requested yet; that is left to Found, which the purchase check calls.
    Utility::MessageBoxManager::Instance()->ShowPurchaseCheck(_requireGold, {this, [this] { Found(); }});
}

void CreateGuildView::Found() {
    HOTFIX(Found);
    using namespace OrvSdk::Facebook;
    // Looked up again because this runs later, as the callback of the purchase check.
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return Debug::LogError("GuildSystem doesn't ready!");
    ::GuildInfo info;
    info.Name = GuildName->GetText();
    info.ShortName = AbbreGuildName->GetText();
    info.Bulletin = PublicInfo->GetText();
    guilds->RequestCreateGuild(info);
    AppEvent::LogSpendCreditsEvent("", "CreateGuild", SpendingCreditType::Product, _requireGold);
}

void CreateGuildView::ShowMessage(const std::string& content) {
    HOTFIX(ShowMessage, content);
    auto request = Utility::MessageBoxRequest::CreateSingleButton("{Message_100011}", content, "{Message_100001}", {});
    request.HasPositiveButton = true;
    Utility::MessageBoxManager::Instance()->Show(request);
}

void CreateGuildView::OnRecvCreateGuildResult(const CreateGuildEvent& event) {
    HOTFIX(OnRecvCreateGuildResult, event);
    // Success closes the window; any other result leaves the form open with its texts for another
    // try. The message follows in both cases.
    if (event.Result == EGuildResultCreate::eGRC_Success)
        UIManager::Instance()->DestroyUI(UIName::CreateAndJoinGuildUI);
    ShowMessage(AnswerToFounding(event.Result));
}
