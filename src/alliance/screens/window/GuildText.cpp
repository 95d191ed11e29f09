/*
 * Shows an alliance's name and opens its window on a tap. SetGuildInfo may come before or after
 * OnStart, since whichever runs later shows the name.
 */
#include "alliance/screens/window/GuildText.h"

#include "app/CommonNames.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/template/Operations.h"
#include "engine/ui/Text.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(GuildText);
ENGINE_OPERATION(GuildText, OnClick);

void GuildText::OnStart() {
    if (!targetText) targetText = GetObject().Get<Engine::Text>();
    // A negative id means that no alliance has been set, and the text keeps what it had.
    if (_guildId >= 0) ShowName();
}

void GuildText::SetGuildInfo(const std::string& shortName, const std::string& longName, int guildId) {
    _shortName = shortName;
    _longName = longName;
    _guildId = guildId;
    ShowName();
}

void GuildText::ShowName() {
    if (targetText)
        targetText->SetText(_longName.empty() ? Core::AsWritten(_shortName)
                                              : ORVUtility::NameWithGuildName(_shortName, _longName));
}

void GuildText::OnClick() {
    // Ids below 1 open nothing; GuildUI would take 0 for the player's own alliance.
    if (_guildId >= 1) UIManager::Instance()->Show(UIName::GuildUI, Engine::MakeData(_guildId));
}
