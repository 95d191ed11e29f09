/*
 * Shows one type of capital buff and opens what belongs to it. RefreshView keeps the type id, then
 * shows either the running buff with its progress or the type's name and description.
 * OnDetailClick uses the kept id to open the store page of that type, or a table for BattleFury.
 * The store request carries CheckBeforeUse, which decides for chosen goods whether they may be
 * used and whether the player is asked first.
 */
#include "world/screens/buffs/CapitalBuffCaption.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "services/localisation/LanguageSwitcher.h"
#include "store/StoreMenuRequest.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/StoreSettings.h"
#include "tutorial/hooks/FocusGuiPlugin.h"
#include "ui/hints/HintManager.h"
#include "ui/images/ImageLoader.h"
#include "ui/messages/MessageBoxRequest.h"
#include "ui/windows/UIManager.h"
#include "views/forms/FormUiInitData.h"
#include "views/progress/ProgressBar.h"
#include "world/buffs/CapitalBuffSystem.h"
#include "world/screens/buffs/WarFeverItemData.h"

using TableManager::CapitalBuffSetting;
using TableManager::CapitalBuffTypeSettings;

ENGINE_COMPONENT(CapitalBuffCaption);

namespace {

/// Null for goods that give none.
const CapitalBuffSetting* BuffOfGoods(int goodsId) {
    // Follows the tables from goods to item to effect, and any missing link ends in null. Value1
    // is read as the id of a buff only after the effect's type is known to be eADD_CAPITAL_BUFF.
    const auto* const goods = TableManager::StoreSettings::Get(goodsId);
    const auto* const item = goods ? goods->ItemSetting() : nullptr;
    const auto* const effect = item ? item->ItemEffectSetting() : nullptr;
    if (!effect || EItemEffectType(effect->Type) != EItemEffectType::eADD_CAPITAL_BUFF) return nullptr;
    return TableManager::CapitalBuffSettings::Get(effect->Value1);
}

std::string Highlighted(const CapitalBuffSetting& buff) {
    return ORVUtility::RichTextEffect(buff.GetBuffName(), ORVUtility::COLOR_CODE_YELLOW);
}

}  // namespace

void CapitalBuffCaption::RefreshView(int typeId) {
    HOTFIX(RefreshView, typeId);
    _buffType = typeId;
    RefreshView();
}

void CapitalBuffCaption::RefreshView() {
    const auto* const type = CapitalBuffTypeSettings::Get(_buffType);
    if (!type) return;
    ImageLoader::LoadByIconResourceId(type->IconResources, _buffIcon);
    // The object and its focus plugin get the same name, made from the type: type 5 becomes
    // "CapitalBuff_5".
    const std::string name = Core::Format("CapitalBuff_{0}", _buffType);
    GetObject().SetName(name);
    _focusGui->SetPluginName(name);

    const auto* const buffs = GetSubsystem<CapitalBuffSystem>();
    const auto running = buffs ? buffs->TryGetCapitalBuffByType(_buffType) : nullptr;
    // Description and progress exclude each other, and both are set each time because the row can
    // change from one to the other.
    _buffInfo->GetObject().SetActive(!running);
    _progress->GetObject().SetActive(running != nullptr);
    if (running) {
        _progress->Initialize(running->scheduleInfo);
        // A running buff shows its own name, which may differ from the name of its type, so the
        // texts of the type below are skipped.
        _buffName->SetStringKey(running->BuffSetting->GetBuffName());
        return;
    }
    // A shield cannot be taken during BattleFury, and the caption says so in place of the name.
    // CheckBeforeUse refuses by the same condition, so the two must change together. A shield that
    // is running has returned above.
    const bool isBarred = CapitalBuffType(_buffType) == CapitalBuffType::Shield && buffs &&
                          buffs->HasCapitalBuffType(CapitalBuffType::BattleFury);
    _buffName->SetStringKey(isBarred ? "{CapitalBuffType_5_1}" : type->Name);
    _buffInfo->SetStringKey(type->Info);
}

void CapitalBuffCaption::OnDetailClick() {
    HOTFIX(OnDetailClick);
    // BattleFury is explained by a table of levels instead of being offered in the store.
    if (CapitalBuffType(_buffType) == CapitalBuffType::BattleFury) return ShowWarFever();
    const auto* const type = CapitalBuffTypeSettings::Get(_buffType);
    if (!type) return;
    StoreMenuRequest request;
    request.autoHideTab = request.buyImmediately = true;
    request.title = type->Name;
    request.hint = std::make_shared<StoreMenuTextOnlyData>(type->Info);
    // The check is static and works from the goods id alone, so the request holds no pointer to
    // this row, which may be gone by the time of the call.
    request.doubleCheck = &CapitalBuffCaption::CheckBeforeUse;
    request.tabs = {{0, "", type->StoreID}};
    UIManager::Instance()->Show(UIName::StoreMenuUI, Engine::MakeData(request));
}

void CapitalBuffCaption::ShowWarFever() {
    const auto table = WarFeverTable::Make();
    // Without rows the form would have nothing to list, so no window opens.
    if (table.rows.empty()) return;
    std::vector<FormUiInitData::Row> rows;
    for (const WarFeverItemData& row : table.rows) rows.push_back({row.levelRange, row.content});
    UIManager::Instance()->Show(UIName::FormUI, std::make_shared<FormUiInitData>(
                                                    "{CapitalBuffGroup_2}", -1,
                                                    FormUiInitData::Row{"{CapitalBuff_10007}", "{CapitalBuff_10008}"},
                                                    std::move(rows), table.ability, table.introduction));
}

// There are three outcomes: false refuses, true with an empty box goes ahead, and true with a
// filled box needs the player's consent first.
bool CapitalBuffCaption::CheckBeforeUse(int goodsId, std::optional<Utility::MessageBoxRequest>& box) {
    HOTFIX_STATIC(CapitalBuffCaption, CheckBeforeUse, goodsId, box);
    // Cleared before anything else, so that a box left from an earlier check cannot be taken for
    // the answer to this one.
    box.reset();
    const CapitalBuffSetting* const buff = BuffOfGoods(goodsId);
    const auto* const type = buff ? CapitalBuffTypeSettings::Get(buff->BuffTypeIndex) : nullptr;
    if (!type) {
        Debug::LogErrorFormat("The goods {0} give no capital buff", goodsId);
        return false;
    }
    const auto& buffs = NeedSubsystem<CapitalBuffSystem>();
    // Comes before the search for a conflict, because this case is refused outright and not
    // offered as a replacement.
    if (CapitalBuffType(type->BuffTypeID) == CapitalBuffType::Shield &&
        buffs.HasCapitalBuffType(CapitalBuffType::BattleFury)) {
        HintManager::PushHintMessage(HintType::System, "{Message_100081}");
        return false;
    }
    // Only types with a Multibuff other than 0 can replace a buff. For the others the search is
    // skipped and the goods are accepted without a question.
    const CapitalBuffSetting* const running = type->Multibuff != 0 ? buffs.GetConflictBuff(*type) : nullptr;
    if (!running) return true;
    box = MessageBoxRequest::CreateDefault();
    box->IsDismissAfterClick = true;
    box->TitleText = "{Message_100011}";
    // The order matters to the text: first the buff to be gained, then the one that would be lost.
    box->SetContentText("{Message_100075}", {Highlighted(*buff), Highlighted(*running)});
    box->PositiveText = "{Message_100001}";
    box->HasNegativeButton = box->IsCancelCallNegative = true;
    return true;
}
