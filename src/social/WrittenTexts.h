#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/types/Stopwatch.h"

/// What the player writes, by its place: a channel, a thread or a board. It belongs there until the server has it, and
/// comes back when the server refuses it or did not get it.
class WrittenTexts {
public:
    /// How a picture begins. It is chosen, not written, and does not come back; the player is told when it is lost.
    static constexpr std::string_view PictureStart = "<quad name=";

    /// What the field of a place holds, also while the player is elsewhere.
    class Draft {
    public:
        void Write(const std::string& text);
        void TakeBack(const std::string& text);
        /// Undoes that, unless he has changed it since. Answers whether it was there.
        bool Withdraw(const std::string& text);
        /// What came back stands before what he has written since. Where the field has no room for both, it waits until
        /// the field is empty. The limit counts as that of an input field.
        std::string Show(int limit);
        /// Something has come back that was not shown yet.
        bool IsWaiting() const { return !_waiting.empty(); }

    private:
        std::string _text;
        std::string _start;  ///< of the text: what came back before, as long as he leaves it as it is
        std::deque<std::string> _waiting;
    };

    /// The function hears that something has come back, or that the server has it after all, and lets the open fields
    /// show it. The hint tells of what is lost and shows in none.
    WrittenTexts(std::function<void()> onReturn, std::string lossHint)
        : _onReturn(std::move(onReturn)), _lossHint(std::move(lossHint)) {}

    Draft& DraftFor(const std::string& place) { return _drafts[place]; }

    // It is on its way.
    void Send(const std::string& place, const std::string& text);
    /// Chosen like a picture; the label is what stands in its line.
    void SendLink(const std::string& place, const std::string& label);
    /// Answers come in order, but the server may have swallowed a text: what it accepts is the first whose line was
    /// found, if any was. Tells the place of the text.
    std::string Answer(bool isAccepted);
    /// What has waited too long for its answer comes back. To be called now and then.
    void EndSilence();
    void GiveBack(const std::string& place, const std::string& text);

    /// The connection has ended, or a new one begins: nobody knows whether the server got what is on its way.
    void Lose();
    /// Until the server has told what it has.
    bool HasLost() const { return !_lost.empty(); }
    /// A new line of the player's stands there. Answers whether it was on its way, also if it had come back meanwhile.
    bool Find(const std::string& place, const std::string& text);
    /// The server has told all that stands there: what was lost and not found comes back.
    void EndSearch(const std::string& place);
    void EndSearch();

private:
    struct Text {
        std::string place, text;  ///< empty when there is nothing to give back
        bool isWritten;
        bool isFound = false;
        Core::Stopwatch age;
    };

    void Return(const std::vector<Text>& lost);

    std::function<void()> _onReturn;
    std::string _lossHint;
    std::map<std::string, Draft> _drafts;
    std::deque<Text> _underWay;
    std::vector<Text> _lost;
};
