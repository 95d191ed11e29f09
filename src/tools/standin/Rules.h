#pragma once

#include <functional>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Forward.h"
#include "tools/standin/Player.h"

enum class EAbilitySource : std::int32_t;
enum class EPowerModuleType : std::int32_t;
enum class EScheduleType : std::int32_t;

namespace TableManager {
class ItemSetting;
}

namespace Standin {

class Alliance;
class Attributes;
struct PlayerTroop;

/// What the server does. Each family of messages has a file in `rules` that adds its own:
///
///     EErrorCode Rename(Player& player, const Wire::MSG_..._REQUEST& request, Wire::MSG_..._RESPONSE& response) {
///         if (request.name.empty()) return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
///         ...
///         return EErrorCode::eEC_Success;
///     }
///     SERVER_RULES(Profile) { rules.On(&Rename); }
///
/// A rule makes all its checks before it changes anything.
struct Rules {
    struct Rule {
        const Protocol::RecordSchema* response;  ///< null when the request gets no answer
        std::function<EErrorCode(Player&, const Protocol::Object& request, Protocol::Object* response)> apply;
    };
    using Step = void (*)(Player& player);
    /// Gets the words that follow its own. After a success the client hears the whole line as the callback.
    using Command = EErrorCode (*)(Player& player, std::span<const std::string> words);

    /// Those of all families, which join in the order of their names.
    static const Rules& All();

    /// What the rule returns becomes the result of the response.
    template <class Request, class Response>
    void On(EErrorCode (*rule)(Player&, const Request&, Response&)) {
        requests[&Request::Schema] = {
            &Response::Schema, [rule](Player& player, const Protocol::Object& request, Protocol::Object* response) {
                return rule(player, static_cast<const Request&>(request), static_cast<Response&>(*response));
            }};
    }
    /// The request is answered with the player's record of the response's type.
    template <class Request, class Response>
    void Load() {
        On(+[](Player& player, const Request&, Response& response) {
            CopyInto(response, player.Kept<Response>());
            return EErrorCode::eEC_Success;
        });
    }
    /// The message gets no answer and changes nothing.
    template <class Request>
    void Ignore() {
        requests[&Request::Schema] = {nullptr, [](auto&&...) { return EErrorCode::eEC_Success; }};
    }

    std::map<const Protocol::RecordSchema*, Rule> requests;
    std::map<std::string, Command> commands;  ///< of the game master, by their first word
    std::vector<Step> newAccount;             ///< in the order of the families
    /// Bring a player up to the present: before his login is answered, before each request, and once a second between.
    std::vector<Step> passTime;
    // For what belongs to no player; they run whether or not anybody is connected.
    std::vector<void (*)(Server&server)> eachSecond, eachStep;
    /// Tell what follows from a change, after each rule and after time has passed.
    std::vector<Step> afterChange;
    /// What a job brings that has run its time or was finished early. It is out of the list by then.
    std::map<EScheduleType, void (*)(Player& player, const Wire::ScheduleInfo& job)> jobEnded;
    // What the families add to a player's attributes and to his power, worked out anew from what he owns.
    std::vector<std::pair<EAbilitySource, void (*)(Player& player, Attributes& sum)>> abilities;
    std::map<EPowerModuleType, std::int64_t (*)(Player& player)> power;
    /// By EItemType: takes in what a player is given of such items, in place of his store.
    std::map<int, void (*)(Player& player, const TableManager::ItemSetting& item, std::int64_t amount)> receivers;
    /// By EItemType: the effect of using such items, which have an effect row and are taken after a success.
    std::map<int, EErrorCode (*)(Player& player, const TableManager::ItemSetting& item, int amount,
                                 const Wire::Parameters& target)>
        itemUses;

    std::vector<Step> disconnected;  ///< his connection has ended
    /// What other families have to do with a capital that moves.
    struct {
        std::vector<EErrorCode (*)(Player& player)> allowed;  ///< success, or why he may not
        std::vector<Step> done;
    } relocation;

    /// What marches leave to the family of the alliances' buildings, which they name by their ids on the map.
    struct {
        std::vector<EErrorCode (*)(Player& attacker, std::uint64_t id)> mayAttack;  ///< success, or why he may not
        /// Its garrison was beaten, or it had none. Those of the winners that are not stationed there turn home.
        std::vector<void (*)(std::uint64_t id, const std::vector<PlayerTroop>& winners)> beaten;
    } buildings;

    /// What other families have to do with alliances.
    struct {
        std::vector<void (*)(Player& player, Alliance& alliance)> joined;  ///< also the founder
        std::vector<void (*)(Player& player, Alliance& alliance)> left;    ///< he is no member by then
        std::vector<void (*)(Alliance& alliance)> changed;                 ///< in name, short name or flag
        std::vector<void (*)(Alliance& alliance)> ending;                  ///< after the last member has left
        std::vector<bool (*)(Player& player)> hasTroopsInvolved;           ///< which keeps him from leaving
        /// Adds his city's object and garrison to what the members see of him.
        std::vector<void (*)(Player& player, Wire::GuildMemberData& member)> describeMember;
    } alliances;

    /// Gives an empty record the content of another one, with records of its own inside.
    static void CopyInto(Protocol::Object& empty, const Protocol::Object& original);
};

/// Appends a new record to a list of a message.
template <class Record>
Record& AddTo(std::vector<std::shared_ptr<Record>>& list) {
    return *list.emplace_back(std::make_shared<Record>());
}

/// The record of a list that has this id, or null.
template <class Record>
Record* FindById(const std::vector<std::shared_ptr<Record>>& list, int id) {
    for (const auto& record : list)
        if (record->id == id) return record.get();
    return nullptr;
}

/// A family's place in Rules::All.
struct RuleFamily {
    RuleFamily(const char* name, void (*add)(Rules& rules));
};

}  // namespace Standin

/// In a .cpp file: adds a family's rules to the server's, of which it has the name `rules`.
#define SERVER_RULES(Family)                                                      \
    static void Add##Family##Rules(Standin::Rules& rules);                        \
    static const Standin::RuleFamily Family##Rules(#Family, &Add##Family##Rules); \
    static void Add##Family##Rules(Standin::Rules& rules)
