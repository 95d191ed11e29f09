#include "social/WrittenTexts.h"

#include <algorithm>

#include "app/subsystems/RequestMark.h"
#include "engine/ui/Utf8.h"

namespace {

constexpr std::size_t MostWaiting = 50;  ///< at one place, for a server that refuses everything

std::string Join(const std::string& first, const std::string& second) {
    return first.empty() || second.empty() ? first + second : first + " " + second;
}

}  // namespace

void WrittenTexts::Draft::Write(const std::string& text) {
    _text = text;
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
    _text.erase(0, _start.size() + 1);
    _start.clear();
    return true;
}

std::string WrittenTexts::Draft::Show(int limit) {
    while (!_waiting.empty()) {
        const std::string since = _start.empty() ? _text : _text.substr(std::min(_text.size(), _start.size() + 1));
        const std::string start = Join(_start, _waiting.front()), text = Join(start, since);
        if (!_text.empty() && limit > 0 && Engine::Utf16Length(text) > limit) break;
        _start = start;
        _text = text;
        _waiting.pop_front();
    }
    return _text;
}

void WrittenTexts::Send(const std::string& place, const std::string& text) {
    _underWay.push_back({place, text, {}});
}

std::string WrittenTexts::Answer(bool isAccepted) {
    if (_underWay.empty()) return {};
    const Text answered = std::move(_underWay.front());
    _underWay.pop_front();
    if (!isAccepted) GiveBack(answered.place, answered.text);
    return answered.place;
}

void WrittenTexts::EndSilence() {
    // They stay in their order, since their answers may still come.
    for (Text& text : _underWay)
        if (text.age.Elapsed() > Subsystems::RequestMark::Longest) GiveBack(text.place, std::exchange(text.text, {}));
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
        found->text.clear();
        return true;
    };
    if (isFoundIn(_lost) || isFoundIn(_underWay)) return true;
    if (!_drafts[place].Withdraw(text)) return false;
    _onReturn();
    return true;
}

void WrittenTexts::EndSearch(const std::string& place) {
    const auto others = std::ranges::stable_partition(_lost, [&](const Text& lost) { return lost.place != place; });
    const std::vector<Text> missing(others.begin(), others.end());
    _lost.erase(others.begin(), others.end());
    for (const Text& lost : missing) GiveBack(lost.place, lost.text);
}

void WrittenTexts::EndSearch() {
    while (!_lost.empty()) EndSearch(std::string(_lost.front().place));
}
