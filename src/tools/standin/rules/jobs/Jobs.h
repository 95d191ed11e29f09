#pragma once

// The timed jobs of all families. A family starts its own and says in Rules::jobEnded what their end brings.

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "protocol/messages/Forward.h"

enum class EScheduleType : std::int32_t;

namespace Standin {

class Player;

using Job = Wire::ScheduleInfo;

/// The kinds that the members of an alliance help with.
extern const std::array<EScheduleType, 2> HelpedJobTypes;

/// What is left of a time from the tables with the player's bonus for this kind of work, an AttributeType.
std::int64_t WorkSeconds(Player& player, std::int64_t seconds, int bonusAttribute);
/// Whether the player's VIP level finishes so much work for nothing.
bool IsFreeToFinish(Player& player, std::int64_t seconds);

/// The client is not told: the job goes into the answer, or to NotifyJob. The server's speed divides the time.
std::shared_ptr<Job> StartJob(Player& player, EScheduleType type, std::int64_t seconds,
                              std::vector<std::int32_t> state = {});
/// Tells the client of a new or changed job.
void NotifyJob(Player& player, const Job& job);

/// In the order of their starts.
const std::vector<std::shared_ptr<Job>>& JobsOf(Player& player);
// Null when there is none.
std::shared_ptr<Job> FindJob(Player& player, int id);
std::shared_ptr<Job> FindJob(Player& player, EScheduleType type);
std::int64_t SecondsLeft(Player& player, const Job& job);
/// Such a job is ended by the marches, whether or not its owner is connected.
bool IsLegOfTroop(const Job& job);

// For rules that make an answer. A job that ends has its effect at once, and is reported due after the answer.
/// Tells the client, and finishes the job if no time is left.
void SpeedUpJob(Player& player, int id, std::int64_t seconds);
void FinishJob(Player& player, int id);
/// Ends the job with its effect, but without a word.
void CompleteJob(Player& player, int id);
/// Ends the job without its effect, and without a word.
void CancelJob(Player& player, int id);
/// For the families whose client expects that after a cancel as well.
void ReportDue(Player& player, int id);
void ReportDueAfterAnswer(Player& player, int id);

}  // namespace Standin
