/*
 * Keeps two separate registers and drives both. Effect controlers are filed by type and switched
 * as a group when the quality service, a full-screen window or their own registration asks for it.
 * Scrolling renderers are gathered in groups that share one copied material, so OnFrame moves a
 * texture once per group instead of once per renderer. One clock, s_nowTime, serves all groups and
 * keeps them in step.
 */
#include "render/effects/EffectControlerManager.h"

#include "engine/script/Hotfix.h"
#include "engine/view/Renderer.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/WindowEvents.h"
#include "services/settings/QualitySettingDB.h"
#include "services/settings/SceneQuality.h"

ENGINE_COMPONENT(EffectControlerManager);

namespace {

bool QualityForbids(EffectControlerType type) {
    const QualitySettingDB* const qualities = QualitySettingDB::Instance();
    // Without a QualitySettingDB nothing is forbidden.
    return type == EffectControlerType::BuildingEffect && qualities && qualities->BuildingEffectDisable();
}

std::shared_ptr<Engine::Material> MaterialOfPack(const EffectControlerManager::Pack& pack) {
    const auto slot = std::size_t(pack.materialIndex.Get());
    // A negative index becomes a huge std::size_t and fails this check as well, so callers get
    // null for a bad slot as they do for a lost renderer.
    if (!pack.targetRenderer || slot >= pack.targetRenderer->materials.Size()) return nullptr;
    return pack.targetRenderer->materials[slot];
}

}  // namespace

void EffectControlerManager::OnAwake() {
    HOTFIX(OnAwake);
    auto& quality = Engine::Service<SceneQuality>();
    // The service keeps these functions, so they capture nothing and ask for the instance at each
    // call. Once there is none, they do nothing.
    quality.setBuildingEffectsActive = [](bool active) {
        if (Instance()) Instance()->SetActive(EffectControlerType::BuildingEffect, active);
    };
    quality.setBuildingEffectsQuality = [](SceneQuality::Effects effects) {
        if (!Instance()) return;
        Instance()->SetQuality(EffectControlerType::BuildingEffect, effects == SceneQuality::Effects::High
                                                                        ? EffectQuality::EffectHigh
                                                                        : EffectQuality::EffectLow);
    };
}

void EffectControlerManager::OnStart() {
    HOTFIX(OnStart);
    s_nowTime = 0;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListenerWithObject<FullScreenEvent>(
        [this](FullScreenEvent& evt) {
            // Only a full-screen window without 3D content switches the effects off; an event for
            // any other window switches them on.
            SetActive(EffectControlerType::BuildingEffect, evt.IsWith3D || !evt.IsFullScreen);
        },
        this);
}

void EffectControlerManager::Destroy() {
    HOTFIX(Destroy);
    CommonUtility::EventSystem::EventSystem::Instance().UnregisterAll(this);
}

bool EffectControlerManager::RegisterEffectControler(IEffectControler& controler) {
    HOTFIX(RegisterEffectControler, controler);
    // A second entry would make later calls reach the controler twice.
    if (HasEffectControler(controler)) return false;
    const EffectControlerType type = controler.GetEffectControlerType();
    _effectControlerDB.at(std::size_t(type)).push_back(Engine::Ref<IEffectControler>::Lasting(&controler));
    // The new controler is brought in line at once, since the next SetActive for its type may be
    // long in coming.
    if (type == EffectControlerType::BuildingEffect) controler.SetActive(!QualityForbids(type));
    return true;
}

bool EffectControlerManager::HasEffectControler(const IEffectControler& controler) const {
    HOTFIX(HasEffectControler, controler);
    // Controlers are compared by address, within the list of their own type. The type a controler
    // reports must therefore stay the same while it is registered.
    return std::ranges::count(_effectControlerDB.at(std::size_t(controler.GetEffectControlerType())), &controler,
                              &Engine::Ref<IEffectControler>::Get) > 0;
}

bool EffectControlerManager::UnRegisterEffectControler(IEffectControler& controler) {
    HOTFIX(UnRegisterEffectControler, controler);
    return std::erase(_effectControlerDB.at(std::size_t(controler.GetEffectControlerType())), &controler) > 0;
}

void EffectControlerManager::SetActive(EffectControlerType type, bool active) {
    HOTFIX(SetActive, type, active);
    // The quality level has the last word: a request to switch on becomes off when it forbids the
    // type.
    const bool isOn = active && !QualityForbids(type);
    // The loop runs over a copy of the list, so a controler may register or unregister others from
    // its SetActive without upsetting the iteration. SetQuality does the same.
    for (const auto& controler : Controlers(_effectControlerDB.at(std::size_t(type))))
        if (controler) controler->SetActive(isOn);
}

void EffectControlerManager::SetQuality(EffectControlerType type, EffectQuality quality) {
    HOTFIX(SetQuality, type, quality);
    for (const auto& controler : Controlers(_effectControlerDB.at(std::size_t(type))))
        if (controler) controler->SetQuality(quality);
}

bool EffectControlerManager::HasMatchGroup(const GroupInfo& group, const Pack& pack) const {
    HOTFIX(HasMatchGroup, group, pack);
    const auto material = MaterialOfPack(pack);
    // Materials are matched by name, not by address, so separate materials of one name can share a
    // group.
    if (!material || !group.targetSharedMaterial || material->name != group.targetSharedMaterial->name) return false;
    // Each property of the pack must be in the group with the very same curve object; equal curves
    // in two objects do not match. The group may scroll more than the pack asks for: one with A
    // and B also takes a pack that wants only A.
    for (const auto& wanted : pack.propertyAndCurves)
        if (!std::ranges::count(group.propertyCurveRecords, std::pair(wanted->property.Get(), wanted->curve.Get())))
            return false;
    return true;
}

EffectControlerManager::GroupInfo* EffectControlerManager::GetMatchGroup(const Pack& pack) {
    HOTFIX(GetMatchGroup, pack);
    for (GroupInfo& group : existGroups)
        if (HasMatchGroup(group, pack)) return &group;
    return nullptr;
}

void EffectControlerManager::RegisterSharedUV(const Pack& pack) {
    HOTFIX(RegisterSharedUV, pack);
    const auto material = MaterialOfPack(pack);
    if (!material) return;
    GroupInfo* group = GetMatchGroup(pack);
    if (!group) {
        // The group scrolls a copy, which leaves the source material untouched. It is built aside
        // and joins existGroups only when complete, so the exception below leaves the list as it
        // was.
        GroupInfo made{std::make_shared<Engine::Material>(*material), material, {}, {}};
        for (const auto& entry : pack.propertyAndCurves) {
            const Engine::NameId property = entry->property;
            if (std::ranges::any_of(made.propertyCurveRecords,
                                    [&](const auto& known) { return known.first == property; }))
                throw std::invalid_argument("The texture \"" + property.Text() + "\" is scrolled twice");
            made.propertyCurveRecords.emplace_back(property, entry->curve);
        }
        // existGroups is a std::list, so adding a group does not move the others and pointers to
        // them stay valid.
        group = &existGroups.emplace_back(std::move(made));
    }
    group->registeredPacks.push_back(&pack);
    // MaterialOfPack has returned a material by now, which proves that the renderer exists and the
    // slot is in range.
    pack.targetRenderer->materials[std::size_t(pack.materialIndex.Get())] = group->materialInstance;
}

void EffectControlerManager::UnRegisterSharedUV(const EffectSharedUVController* controller) {
    HOTFIX(UnRegisterSharedUV, controller);
    if (!controller) return;
    // From all groups, since a renderer may have ended or changed its material by now.
    for (GroupInfo& group : existGroups)
        for (const auto& pack : controller->list) std::erase(group.registeredPacks, &*pack);
    // A group ends with its last pack. Renderers that still use its material keep it, but it no
    // longer scrolls.
    existGroups.remove_if([](const GroupInfo& group) { return group.registeredPacks.empty(); });
}

void EffectControlerManager::OnFrame() {
    HOTFIX(OnFrame);
    // The clock stands still while there is nothing to scroll.
    if (existGroups.empty()) return;
    s_nowTime += GetRuntime().Time().delta;
    for (const GroupInfo& group : existGroups)
        for (const auto& [property, curves] : group.propertyCurveRecords)
            if (Engine::Material& material = *group.materialInstance; curves && material.Has(property))
                material.SetArea(property, material.AreaScale(property), curves->OffsetAt(s_nowTime));
}
