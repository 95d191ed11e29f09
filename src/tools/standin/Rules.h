#pragma once

#include <functional>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "tools/standin/Player.h"

namespace Standin {

/// What the server does. Each family of messages has a file in `rules` that adds its own:
///
///     EErrorCode Rename(Player& player, const Wire::MSG_..._REQUEST& request, Wire::MSG_..._RESPONSE& response) {
///         if (request.name.empty()) return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
///         ...
///         return EErrorCode::eEC_Success;
///     }
///     void Standin::AddProfileRules(Rules& rules) { rules.On(&Rename); }
///
/// A rule makes all its checks before it changes anything.
struct Rules {
    struct Rule {
        const Protocol::RecordSchema* response;  ///< null when the request gets no answer
        std::function<EErrorCode(Player&, const Protocol::Object& request, Protocol::Object* response)> apply;
    };
    using Step = void (*)(Player& player);
    /// Gets the words that follow its own.
    using Command = EErrorCode (*)(Player& player, std::span<const std::string> words);

    /// Those of all families.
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

    /// Gives an empty record the content of another one, with records of its own inside.
    static void CopyInto(Protocol::Object& empty, const Protocol::Object& original);
};

// The families.
void AddSessionRules(Rules& rules);

}  // namespace Standin
