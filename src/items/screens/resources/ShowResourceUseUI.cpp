/*
 * Opens the resource window on one item type from two button components, which differ in where the
 * type comes from and whether it is checked.
 */
#include "items/screens/resources/ShowResourceUseUI.h"

#include "engine/object/ComponentClass.h"
#include "engine/template/Operations.h"
#include "items/ReousrceUseUiData.h"
#include "items/ResourceCards.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(ShowResourceUseUI);
ENGINE_COMPONENT(ResourceUseRequester);
ENGINE_OPERATION(ShowResourceUseUI, Show);
ENGINE_OPERATION(ResourceUseRequester, Show);

namespace {

void OpenResourceWindow(int itemType) {
    const auto data = std::make_shared<ReousrceUseUiData>();
    data->targetRecourceId = itemType;
    Utility::UI::UIManager::Instance()->Show(UIName::ResourceUseUI, data);
}

}  // namespace

void ShowResourceUseUI::Show() {
    OpenResourceWindow(resouceId);
}

void ResourceUseRequester::Show() {
    // Here a type outside ResourceCards is swapped for food, while ShowResourceUseUI passes its
    // number on as it stands.
    OpenResourceWindow(int(ResourceCards::Contains(_itemType) ? _itemType.Get() : EItemType::eFOOD_CARD));
}
