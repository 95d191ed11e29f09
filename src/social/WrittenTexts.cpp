/*
 * Follows a text from its sending until its fate is known. Send puts it in _underWay, where Answer
 * takes it out; a refused text, or one that EndSilence finds overdue, goes back to the draft of
 * its place. When the connection ends, Lose moves the rest to _lost, Find ticks off what the
 * server turns out to have, and EndSearch gives back what remains. A draft queues what returns
 * until Show puts it before the current text.
 */
#include "social/WrittenTexts.h"

#include <algorithm>

#include "app/subsystems/RequestMark.h"
#include "engine/ui/Utf8.h"
#include "ui/hints/HintManager.h"

namespace {

constexpr std::size_t MostWaiting = 50;  ///< at one place, for a server that refuses everything

std::string Join(const std::string& first, const std::string& second) {
    return first.empty() || second.empty() ? first + second : first + " " + second;
}

}  // namespace

void WrittenTexts::Draft::Write(const std::string& text) {
    _text = text;
    // The joining space counts: with _start "hi", the text "hi you" keeps it, while "high" drops
    // it and is wholly the player's own.
    if (_text != _start && !_text.starts_with(_start + " ")) _start.clear();
}

void WrittenTexts::Draft::TakeBack(const std::string& text) {
    _waiting.push_back(text);
    if (_waiting.size() > MostWaiting) _waiting.pop_front();
}

bool WrittenTexts::Draft::Withdraw(const std::string& text) {
    if (const auto waiting = std::ranges::find(_waiting, text); waiting != _waiting.end()) {
        _waiting.erase(waiting);
        return true;
    }
    // Where several came back, it may only be a part of one of them.
    if (_start.empty() || _start != text) return false;
    // The 1 is the space that Join set; erase stops at the end when nothing follows _start.
    _text.erase(0, _start.size() + 1);
    _start.clear();
    return true;
}

std::string WrittenTexts::Draft::Show(int limit) {
    while (!_waiting.empty()) {
        // The min keeps substr from throwing when _text is just _start, with no space behind it.
        const std::string since = _start.empty() ? _text : _text.substr(std::min(_text.size(), _start.size() + 1));
        // With _start "a", _text "a c" and "b" waiting, start becomes "a b" and text "a b c", so
        // returned texts keep their order.
        const std::string start = Join(_start, _waiting.front()), text = Join(start, since);
        // An empty field takes even a text over the limit, which would otherwise wait for ever.
        if (!_text.empty() && limit > 0 && Engine::Utf16Length(text) > limit) break;
        _start = start;
        _text = text;
        _waiting.pop_front();
    }
    return _text;
}

void WrittenTexts::Send(const std::string& place, const std::string& text) {
    _underWay.push_back({.place = place, .text = text, .isWritten = !text.starts_with(PictureStart)});
}

void WrittenTexts::SendLink(const std::string& place, const std::string& label) {
    _underWay.push_back({.place = place, .text = label, .isWritten = false});
}

std::string WrittenTexts::Answer(bool isAccepted) {
    if (_underWay.empty()) return {};
    // With A and B under way and only B's line found, an acceptance is taken as B's and A stays. A
    // refusal takes the oldest.
    const auto found = isAccepted ? std::ranges::find_if(_underWay, &Text::isFound) : _underWay.end();
    const auto answered = found == _underWay.end() ? _underWay.begin() : found;
    const Text text = std::move(*answered);
    _underWay.erase(answered);
    // A text that was found or already given back is blank by now, and GiveBack ignores it.
    if (!isAccepted && text.isWritten) GiveBack(text.place, text.text);
    return text.place;
}

void WrittenTexts::EndSilence() {
    constexpr auto Longest = Subsystems::RequestMark::Longest;
    // Collected first, so that _onReturn, which Return sets off, does not run while _underWay is
    // being walked.
    std::vector<Text> overdue;
    for (Text& text : _underWay) {
        // A text leaves its field when it arrives after all. Whoever repeats a picture has sent it twice.
        if (text.text.empty() || text.age.Elapsed() <= (text.isWritten ? Longest : 2 * Longest)) continue;
        overdue.push_back(text);
        text.text.clear();  // it keeps its place, since its answer may still come
    }
    Return(overdue);
}

void WrittenTexts::Return(const std::vector<Text>& lost) {
    bool isHidden = false;
    for (const Text& text : lost) {
        if (text.text.empty()) continue;
        if (text.isWritten) GiveBack(text.place, text.text);
        // Ask only after GiveBack, whose _onReturn lets open fields show the text; what still
        // waits then is out of sight.
        isHidden |= !text.isWritten || _drafts[text.place].IsWaiting();
    }
    if (isHidden) HintManager::PushHintMessage(_lossHint);
}

void WrittenTexts::GiveBack(const std::string& place, const std::string& text) {
    if (text.empty() || text.starts_with(PictureStart)) return;
    _drafts[place].TakeBack(text);
    _onReturn();
}

void WrittenTexts::Lose() {
    std::ranges::move(_underWay, std::back_inserter(_lost));
    _underWay.clear();
}

bool WrittenTexts::Find(const std::string& place, const std::string& text) {
    const auto isFoundIn = [&](auto& texts) {
        const auto found =
            std::ranges::find_if(texts, [&](const Text& each) { return each.place == place && each.text == text; });
        if (found == texts.end()) return false;
        // Blanked, so that it is neither given back nor matched by a second line with the same
        // words.
        found->text.clear();
        found->isFound = true;
        return true;
    };
    if (isFoundIn(_lost) || isFoundIn(_underWay)) return true;
    if (!_drafts[place].Withdraw(text)) return false;
    _onReturn();
    return true;
}

void WrittenTexts::EndSearch(const std::string& place) {
    const auto others = std::ranges::stable_partition(_lost, [&](const Text& lost) { return lost.place != place; });
    // Copied and erased before Return, so that HasLost no longer counts them when _onReturn runs.
    const std::vector<Text> missing(others.begin(), others.end());
    _lost.erase(others.begin(), others.end());
    Return(missing);
}

void WrittenTexts::EndSearch() {
    Return(std::exchange(_lost, {}));
}
