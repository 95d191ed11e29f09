#pragma once

class LanguageSwitcher;

/// Names the phase of a rally, an EGuildRallyStatus. The text stays for any other number.
void ShowRallyStatus(LanguageSwitcher& text, int status);
