#pragma once

#include <filesystem>
#include <map>
#include <span>
#include <string>
#include <string_view>

/// The texts of one language, by key.
using Texts = std::map<std::string, std::string, std::less<>>;

/// A language's file has the form of a table: a key and its text in each row.
Texts LoadTexts(const std::filesystem::path& file);

/// A text is a key, or holds keys in braces. Answers the first one that is unknown, or the whole text when it has none.
std::string_view MissingKey(std::string_view text, const Texts& texts);

/// The text with the parameters for {0}, {1} and so on, which may hold keys themselves.
std::string Translate(std::string_view text, std::span<const std::string> parameters, const Texts& texts);
