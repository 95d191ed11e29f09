#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/singleton/Singleton.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "protocol/messages/Forward.h"

class IFlagMixer;
namespace CommonUtility::EventSystem {
class EventSystem;
}

/// Composes the flags of alliances into one atlas, each distinct one once, and lends their slots by alliance. A slot
/// stays as it is while somebody holds an alliance with that flag. Nothing is drawn until all pictures are loaded.
class FlagManager : public Singleton<FlagManager> {
public:
    /// Where a picture lies in its texture, in shares of it.
    struct SpriteRectInfo {
        float tiling_x = 0, tiling_y = 0, offset_x = 0, offset_y = 0;
    };
    static constexpr int SlotCount = 60;
    /// Of a slot, in texture coordinates.
    static constexpr float SlotScale = 0.125f;
    /// Of a slot that is never used, and so shows nothing.
    static constexpr Engine::Vector2 BlankOffset{1 - SlotScale, 1 - SlotScale};

    /// Notes the alliance's flag, unless it is a ready-made picture, and sends DoCheckGuildFlagEvent on this bus or
    /// else the process-wide one. A new flag gets no slot while all are held.
    void Generate(const std::shared_ptr<Wire::GuildFlag>& protocol,
                  CommonUtility::EventSystem::EventSystem* inputSystem = nullptr);
    /// Sets the widget to the flag in a later frame, if it is still there.
    void RequestFlagMix(IFlagMixer& mixer, std::shared_ptr<const Wire::GuildFlag> flag);

    bool HasGuildFlag(int guildId) const;
    /// -1 and false without a slot.
    bool GetGuildFlagSpace(int guildId, int& space) const;
    // These two take a hold, if the alliance has a slot.
    /// BlankOffset without one.
    Engine::Vector2 GetGuildOffset(int guildId);
    /// Maps coordinates from 0 to 1 into the slot; zeros and false without one.
    bool Fetch(int guildId, const std::vector<Engine::Vector2>& uv, std::vector<Engine::Vector2>& result);
    /// Gives one hold back.
    void Release(int guildId);
    /// Forgets the alliances that nobody holds, and frees the slots of the flags that only they had.
    void ClearUnusedFlag();

    // The pictures, by rows of the table of flags; null and zeros for one that is missing.
    std::shared_ptr<Engine::Texture> GetFlagImage(int id) const;
    SpriteRectInfo GetFlagRect(int id) const;
    /// A flag of the shape with the icon on it, as a picture of its own.
    std::shared_ptr<Engine::Texture> Compose(int shapeId, int iconId, const Engine::Color& color);
    /// By a hue in hundredths.
    static Engine::Color GetColor(int color);
    /// Equal for flags that look the same.
    static std::string GetFlagCode(const Wire::GuildFlag& flag);

    /// Shows the whole atlas.
    const std::shared_ptr<Engine::Material>& SharedMaterial() const { return _material; }
    /// Holds the flag that was composed last.
    const std::shared_ptr<Engine::RenderTexture>& GetSingleFlagTex() const { return _singleFlag; }

    void OnFrame() override;

protected:
    void OnAwake() override;

private:
    static constexpr float ACCURACY = 100, SATURATION = 0.75f, VALUE = 1;

    struct LoadFlagRequest {
        std::shared_ptr<const Wire::GuildFlag> flag;
        Engine::Ref<IFlagMixer> mixer;
    };
    struct CombineFlagRequest {
        int shapeId, iconId;
        Engine::Color color;
        int spaceId;
    };

    void Preload();
    void StoreSprite(int id, const Engine::Sprite& sprite);
    /// -1 when there is none.
    int FreeSpace() const;

    std::shared_ptr<Engine::Texture> _atlas;
    std::shared_ptr<Engine::RenderTexture> _singleFlag;
    std::shared_ptr<Engine::Material> _material, _teamColorMaterial;

    int _pendingSprites = 0;
    std::map<int, std::shared_ptr<Engine::Texture>> _spriteDatabase;
    std::map<int, SpriteRectInfo> _spriteRectDatabase;

    std::vector<LoadFlagRequest> _loadRequestQueue;
    std::vector<CombineFlagRequest> _combineRequestQueue;
    std::map<std::string, int> _flagCodeSpace;  ///< slots by code
    std::map<int, std::string> _guildFlagCode;  ///< by alliance
    std::map<int, int> _guildFlagRequest;       ///< holds by alliance, at least one
};
