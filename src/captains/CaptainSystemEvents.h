#pragma once

#include <memory>

#include "events/bus/DeclareEvent.h"

class Captain;
class Medal;

/// A captain of the player changed.
EVENT(CaptainNotifyEvent, (std::shared_ptr<Captain>)CaptainRef);

/// The player has a new captain.
EVENT(AddCaptainNotifyEvent, (std::shared_ptr<Captain>)CaptainRef);

/// A game master took a captain away; 0 stands for all.
EVENT(DeleteCaptainNotifyEvent, (int)CaptainID);

/// The player has more or fewer medals of a captain.
EVENT(MedalNotifyEvent, (std::shared_ptr<Medal>)MedalRef);

/// Asks the captain subsystem to feed experience items to a captain.
EVENT(AddExpCaptainEvent, (int)CaptainID, (int)ItemID, (int)ItemAmount);

/// The server refused what the player asked for a captain: to hire him, to raise his quality and the like.
EVENT(CaptainRequestRefusedEvent, (int)CaptainID);
