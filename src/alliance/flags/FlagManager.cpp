/*
 * Notes alliances' flags by a code of shape, pattern and colour, and gives equal codes one slot in
 * a shared atlas. Generate reserves the slot and queues the drawing; OnFrame composes the queued
 * flags off screen once no picture is pending, and pastes them in. Users take a hold with
 * GetGuildOffset or Fetch and give it back with Release, and those counts decide what
 * ClearUnusedFlag may forget when the slots run out.
 */
#include "alliance/flags/FlagManager.h"

#include <bitset>
#include <set>

#include "alliance/GuildChangeEvents.h"
#include "alliance/flags/IFlagMixer.h"
#include "alliance/flags/TeamColorShader.h"
#include "app/CommonNames.h"
#include "core/types/Format.h"
#include "engine/artwork/PaintedSprite.h"
#include "engine/render/Graphics.h"
#include "engine/render/Picture.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "protocol/messages/Alliance.h"
#include "resources/loading/LoadManager.h"
#include "tables/growth/GuildSettings.h"

using Engine::Texture;
using Engine::Vector2;

ENGINE_COMPONENT(FlagManager);

namespace {

// The atlas is 128 * 8 = 1024 pixels on a side, so a slot is 1/8 of it, which SlotScale must
// match. Of the 64 places slots use 0 to 59, so number 63, where BlankOffset points, stays
// transparent.
constexpr int FlagSide = 128, FlagsInRow = 8;
/// What a shape's row and that of its mask differ by.
constexpr int MaskAfterShape = 200;

Vector2 OffsetOfSpace(int space) {
    return Vector2{float(space % FlagsInRow), float(space / FlagsInRow)} * FlagManager::SlotScale;
}

/// As large as a flag and with plain colours, like the picture of a file.
std::shared_ptr<Texture> PaintForFlag(const Engine::PaintedSprite& sprite) {
    const Engine::AtlasPlace& place = sprite.Paint({FlagSide, FlagSide}, 1, Engine::PaintedSprite::Slices::None).place;
    if (!place.page) return nullptr;
    const Vector2 corner = place.uv.min * Vector2{float(place.page->width), float(place.page->height)};
    auto picture = std::make_shared<Texture>(Engine::Crop(
        *place.page, int(std::lround(corner.x)), int(std::lround(corner.y)), int(place.size.x), int(place.size.y)));
    picture->wrap = Texture::Wrap::Clamp;
    // Colours come multiplied by alpha, so they are divided by it: 64 at alpha 128 becomes 127.
    // Clear pixels are skipped to avoid dividing by zero, and the cap keeps a part larger than its
    // alpha within a byte.
    for (Engine::Pixel& pixel : picture->pixels)
        for (std::uint8_t* const part : {&pixel.r, &pixel.g, &pixel.b})
            if (pixel.a > 0) *part = std::uint8_t(std::min(*part * 255 / pixel.a, 255));
    return picture;
}

}  // namespace

void FlagManager::OnAwake() {
    HOTFIX(OnAwake);
    _atlas = std::make_shared<Texture>(FlagSide * FlagsInRow, FlagSide * FlagsInRow);
    _atlas->pixels.assign(std::size_t(_atlas->width * _atlas->height), {0, 0, 0, 0});
    _atlas->wrap = Texture::Wrap::Clamp;
    _singleFlag = std::make_shared<Engine::RenderTexture>(FlagSide, FlagSide, 24);
    Preload();
    _material = std::make_shared<Engine::Material>("CustomShader/AlphaBlending");
    _material->Set("_MainTex", _atlas);
    _teamColorMaterial = std::make_shared<Engine::Material>(TeamColorShader());
}

void FlagManager::Preload() {
    HOTFIX(Preload);
    LoadManager* const loader = LoadManager::Instance();
    if (!loader) return;
    std::map<int, std::string> paths;
    for (const auto& row : TableManager::GuildFlagSettings::GetAll())
        if (std::string path = row.IconResourcePath(); !path.empty()) paths[row.GuildFlagID] = std::move(path);
    // The full count stands before the first load starts, so a callback that comes at once can't
    // bring it to zero while others are still to be asked for.
    _pendingSprites = int(paths.size());
    for (const auto& entry : paths) {
        // A failed load counts down too; otherwise OnFrame would wait for it forever.
        const auto store = [this, id = entry.first](auto& request) {
            if (const auto sprite = request.LoadedAsset()) StoreSprite(id, *sprite);
            --_pendingSprites;
        };
        loader->LoadResourceWithCallback<Engine::Sprite>(entry.second, {this, store});
    }
}

// A painted sprite is cropped to a texture of its own and fills it. Another stays in its sheet: a
// rect 128 wide at x 256 of a texture 512 wide gets tiling 0.25 and offset 0.5.
void FlagManager::StoreSprite(int id, const Engine::Sprite& sprite) {
    HOTFIX(StoreSprite, id, sprite);
    if (const auto* const painted = dynamic_cast<const Engine::PaintedSprite*>(&sprite)) {
        _spriteDatabase[id] = PaintForFlag(*painted);
        _spriteRectDatabase[id] = {1, 1, 0, 0};
    } else if (sprite.texture) {
        const float width = float(sprite.texture->width), height = float(sprite.texture->height);
        const Engine::Rect& rect = sprite.rect;
        _spriteDatabase[id] = sprite.texture;
        _spriteRectDatabase[id] = {rect.size.x / width, rect.size.y / height, rect.min.x / width, rect.min.y / height};
    }
}

std::shared_ptr<Texture> FlagManager::GetFlagImage(int id) const {
    HOTFIX(GetFlagImage, id);
    const auto found = _spriteDatabase.find(id);
    return found == _spriteDatabase.end() ? nullptr : found->second;
}

FlagManager::SpriteRectInfo FlagManager::GetFlagRect(int id) const {
    HOTFIX(GetFlagRect, id);
    const auto found = _spriteRectDatabase.find(id);
    return found == _spriteRectDatabase.end() ? SpriteRectInfo() : found->second;
}

// Only the fraction of the hue counts, so 150 and -50 both give the colour of 50, (0.25, 1, 1),
// while 0 gives (1, 0.25, 0.25). No part falls below 1 - SATURATION.
Engine::Color FlagManager::GetColor(int color) {
    HOTFIX_STATIC(FlagManager, GetColor, color);
    const float hue = float(color) / ACCURACY;
    // Each part is full for a third of the circle, absent for another, and changes evenly between.
    const auto part = [hue](float sixthsAhead) {
        const float place = std::fmod(sixthsAhead + 6 * (hue - std::floor(hue)), 6.0f);
        return VALUE * (1 - SATURATION * std::clamp(std::min(place, 4 - place), 0.0f, 1.0f));
    };
    return {part(5), part(3), part(1), 1};
}

std::string FlagManager::GetFlagCode(const Wire::GuildFlag& flag) {
    HOTFIX_STATIC(FlagManager, GetFlagCode, flag);
    return Core::Format("{0}_{1}_{2}", flag.flagShape.Value(), flag.flagPattern.Value(), flag.flagColor.Value());
}

void FlagManager::Generate(const std::shared_ptr<Wire::GuildFlag>& protocol, EventSystem* inputSystem) {
    HOTFIX(Generate, protocol, inputSystem);
    if (!protocol) return;
    if (protocol->flagType == EGuildFlagType::eNormal) {
        const std::string code = _guildFlagCode[protocol->packGuildId] = GetFlagCode(*protocol);
        if (!_flagCodeSpace.contains(code)) {
            // Unused flags are cleared only when all 60 slots are taken. If that frees none, the
            // flag goes without, but its code stays noted and a later Generate tries again.
            if (_flagCodeSpace.size() >= SlotCount) ClearUnusedFlag();
            if (const int space = FreeSpace(); space >= 0) {
                _flagCodeSpace[code] = space;
                // The slot may have just been freed with its old flag still waiting to be drawn;
                // dropping that request leaves at most one for each slot.
                std::erase_if(_combineRequestQueue, [space](const auto& waiting) { return waiting.spaceId == space; });
                _combineRequestQueue.push_back(
                    {protocol->flagShape, protocol->flagPattern, GetColor(protocol->flagColor), space});
            }
        }
    }
    (inputSystem ? *inputSystem : EventSystem::Instance())
        .SendEvent(DoCheckGuildFlagEvent::Allocate(protocol->packGuildId));
}

int FlagManager::FreeSpace() const {
    HOTFIX(FreeSpace);
    std::bitset<SlotCount> isTaken;
    for (const auto& [code, space] : _flagCodeSpace) isTaken.set(std::size_t(space));
    for (int space = 0; space < SlotCount; ++space)
        if (!isTaken[std::size_t(space)]) return space;
    return -1;
}

void FlagManager::ClearUnusedFlag() {
    HOTFIX(ClearUnusedFlag);
    std::set<std::string> held;
    for (const auto& [guildId, holds] : _guildFlagRequest) held.insert(_guildFlagCode.at(guildId));
    // Runs before the slots are freed, because it looks them up. An alliance whose code has no
    // slot is spared, which keeps the one that Generate has noted just before calling this.
    std::erase_if(_guildFlagCode, [this](const auto& entry) {
        return _flagCodeSpace.contains(entry.second) && !_guildFlagRequest.contains(entry.first);
    });
    std::erase_if(_flagCodeSpace, [&held](const auto& entry) { return !held.contains(entry.first); });
}

bool FlagManager::HasGuildFlag(int guildId) const {
    HOTFIX(HasGuildFlag, guildId);
    return _guildFlagCode.contains(guildId);
}

bool FlagManager::GetGuildFlagSpace(int guildId, int& space) const {
    HOTFIX(GetGuildFlagSpace, guildId, space);
    const auto code = _guildFlagCode.find(guildId);
    const auto found = code == _guildFlagCode.end() ? _flagCodeSpace.end() : _flagCodeSpace.find(code->second);
    space = found == _flagCodeSpace.end() ? -1 : found->second;
    return space >= 0;
}

// A caller that gets BlankOffset has taken no hold and must not call Release, which could give
// back somebody else's.
Vector2 FlagManager::GetGuildOffset(int guildId) {
    HOTFIX(GetGuildOffset, guildId);
    int space;
    if (!GetGuildFlagSpace(guildId, space)) return BlankOffset;
    ++_guildFlagRequest[guildId];
    return OffsetOfSpace(space);
}

// With slot 10, at (0.25, 0.125), the point (0.5, 0.5) becomes (0.3125, 0.1875). The input is
// copied first, so both arguments may be the same vector.
bool FlagManager::Fetch(int guildId, const std::vector<Vector2>& uv, std::vector<Vector2>& result) {
    HOTFIX(Fetch, guildId, uv, result);
    const Vector2 offset = GetGuildOffset(guildId);
    const bool hasSpace = offset != BlankOffset;
    result = uv;
    for (Vector2& point : result) point = hasSpace ? offset + point * SlotScale : Vector2();
    return hasSpace;
}

// The entry goes with the last hold, because ClearUnusedFlag takes its mere presence as a hold.
// The slot is kept until then, so the flag can be lent again without drawing.
void FlagManager::Release(int guildId) {
    HOTFIX(Release, guildId);
    const auto holds = _guildFlagRequest.find(guildId);
    if (holds != _guildFlagRequest.end() && --holds->second == 0) _guildFlagRequest.erase(holds);
}

void FlagManager::RequestFlagMix(IFlagMixer& mixer, std::shared_ptr<const Wire::GuildFlag> flag) {
    HOTFIX(RequestFlagMix, mixer, flag);
    if (flag) _loadRequestQueue.push_back({std::move(flag), &mixer});
}

void FlagManager::OnFrame() {
    HOTFIX(OnFrame);
    if (_pendingSprites > 0) return;
    // The queue is emptied before the loop, so a request made by a mixer meanwhile waits for a
    // later frame instead of changing the list being walked.
    for (const auto& [flag, mixer] : std::exchange(_loadRequestQueue, {})) {
        if (!mixer) continue;
        mixer->SetShape(flag->flagShape);
        mixer->SetIcon(flag->flagPattern);
        mixer->SetHue(float(flag->flagColor) / ACCURACY);
    }
    for (const auto& [shapeId, iconId, color, spaceId] : std::exchange(_combineRequestQueue, {})) {
        Engine::Paste(*Compose(shapeId, iconId, color), *_atlas, spaceId % FlagsInRow * FlagSide,
                      spaceId / FlagsInRow * FlagSide);
        _atlas->revision.Advance();
    }
}

std::shared_ptr<Texture> FlagManager::Compose(int shapeId, int iconId, const Engine::Color& color) {
    HOTFIX(Compose, shapeId, iconId, color);
    const auto use = [this](Engine::NameId name, int id) {
        const SpriteRectInfo rect = GetFlagRect(id);
        _teamColorMaterial->Set(name, GetFlagImage(id));
        _teamColorMaterial->SetArea(name, {rect.tiling_x, rect.tiling_y}, {rect.offset_x, rect.offset_y});
    };
    use("_ShapeTex", shapeId);
    // Shape 3 takes its mask from row 203. The sum is unsigned so that a huge id wraps round
    // instead of overflowing a signed int.
    use("_MaskTex", int(unsigned(shapeId) + MaskAfterShape));
    use("_IconTex", iconId);
    _teamColorMaterial->Set("_Color", color);
    _teamColorMaterial->Set("_multiple", 1.0f);

    auto& graphics = Engine::Service<Engine::Graphics>();
    const Engine::RenderTargets before = graphics.Targets();
    graphics.Run(Engine::RenderTargets{.colors = {_singleFlag}});
    graphics.Run(Engine::ClearTargets{.color = {1, 1, 1, 0}});
    graphics.Run(Engine::FullScreenPass{.target = _singleFlag, .material = _teamColorMaterial});
    auto picture = std::make_shared<Texture>(FlagSide, FlagSide);
    // Reads the bound target, so it comes before the old targets are put back; the copy lets the
    // next Compose reuse _singleFlag.
    graphics.ReadPixels(0, 0, *picture);
    graphics.Run(before);
    return picture;
}
