#pragma once

namespace Standin {

class Server;

/// The players that the server plays take part in the life of alliances, by the same rules as everybody else: now and
/// then one of them applies, helps, pays or writes. Call it with each step; without it they do nothing.
void LiveInAlliances(Server& server);

}  // namespace Standin
