/*
 * Replaces the instantiated walker nodes when the building on this space changes, and remembers
 * the building's id to recognise a repeat.
 */
#include "base/scene/ambience/folk/BuildingFolkRouteLoader.h"

#include "base/scene/ambience/folk/BuildingFolkRouteInfo.h"
#include "base/scene/ambience/folk/FolkRegister.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"

using CommonUtility::Debug;

ENGINE_COMPONENT(BuildingFolkRouteLoader);

void BuildingFolkRouteLoader::SetRouteBind(const BuildingFolkRouteBind* bind) {
    HOTFIX(SetRouteBind, bind);
    if (!bind) return Debug::LogWarning("錯誤的BuildingFolkRoute資訊 >> 請確認BuildingId是否都有對應");
    const auto& route = bind->register_.Get();
    if (!route || !route->Prototype().Get<FolkRegister>())
        return Debug::LogWarningFormat("錯誤的BuildingFolkRoute資訊 >> [{0}]內的Register是null",
                                       bind->buildingId.Get());
    // Clear resets the remembered id to 0, so the same building gets its nodes instantiated anew
    // after it.
    if (bind->buildingId == _buildingId) return;
    Clear();
    _register = route->Instantiate(&GetObject()).Get<FolkRegister>();
    _buildingId = bind->buildingId;
}

void BuildingFolkRouteLoader::Clear() {
    HOTFIX(Clear);
    _buildingId = 0;
    // The member is emptied before the object is destroyed, so Register does not hand out nodes
    // that are on their way out.
    if (FolkRegister* const old = std::exchange(_register, nullptr)) old->GetObject().Destroy();
}
