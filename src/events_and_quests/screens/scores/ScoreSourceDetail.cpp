/*
 * Writes how the points of a group are earned, a line for each score, and keeps the box within its
 * area. Set depends on its order: the text decides the height, and the height decides the
 * position.
 */
#include "events_and_quests/screens/scores/ScoreSourceDetail.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/player/ActivitySettings.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(ScoreSourceDetail);

void ScoreSourceDetail::Set(ActivitySourceInfo& sources) {
    HOTFIX(Set, sources);
    DetailText->SetText(GetDetailText(sources));
    GetObject().SetActive(true);
    Engine::RectTransform& rect = *GetTransform().AsRect();
    Engine::Service<Engine::Layout>().RebuildNow(rect);  // its size must fit the new text
    SetPosition(rect);
}

std::string ScoreSourceDetail::GetDetailText(ActivitySourceInfo& sources) {
    HOTFIX_STATIC(ScoreSourceDetail, GetDetailText, sources);
    // The text is kept in the sources, so a second call skips the tables. An empty result is built
    // again.
    if (!sources.DetailText.empty()) return sources.DetailText;
    std::string lines;
    for (const auto& source : sources) {
        const auto* const type = TableManager::ActivitySourceTypeSettings::Get(source->type);
        for (std::size_t i = 0; i < source->scores.size(); ++i) {
            if (!type) {
                Debug::LogErrorFormat("ActivitySourceTypeSettings doesn't exist type:{0}", source->type.Value());
                continue;
            }
            // Score 1500 with value 3 passes "1,500" and "3". A score that has no value at its
            // index passes just the first.
            std::vector<std::string> parameters{ORVUtility::ConvertIntToStringWithCommas(source->scores[i])};
            if (i < source->values.size()) parameters.push_back(std::to_string(source->values[i]));
            if (!lines.empty()) lines += '\n';
            lines += Localization::LocalizationManager::GetTextValue(type->Info, std::move(parameters));
        }
    }
    return sources.DetailText = lines;
}

void ScoreSourceDetail::SetPosition(Engine::RectTransform& rect) {
    HOTFIX(SetPosition, rect);
    // Anchor and pivot are the same point, so an anchored y of 0 puts bottom on bottom with (0, 0)
    // and middle on middle with (0, 0.5).
    const Engine::Vector2 point = IsOutOfRange(rect, *RootRect) ? Engine::Vector2(0, 0) : Engine::Vector2(0, 0.5f);
    rect.SetAnchors(point, point);
    rect.SetPivot(point);
    rect.SetAnchoredPosition({rect.AnchoredPosition().x, 0});
}

bool ScoreSourceDetail::IsOutOfRange(const Engine::RectTransform& rect, const Engine::RectTransform& root) {
    HOTFIX_STATIC(ScoreSourceDetail, IsOutOfRange, rect, root);
    // With y at 0, a box 300 high reaches 150 below the middle and fits a root 400 high, whose
    // half is 200. One 500 high reaches 250 and doesn't. An exact fit counts as inside.
    return rect.Height() / 2 - rect.AnchoredPosition().y > root.Height() / 2;
}
