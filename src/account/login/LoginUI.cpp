/*
 * Answers an e-mail login with an error in the log and starts no login.
 */
#include "account/login/LoginUI.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(LoginUI);

void LoginUI::LoginByEMail(const std::string& email, const std::string& password) {
    HOTFIX(LoginByEMail, email, password);
    CommonUtility::Debug::LogError("Nobody can log in yet");
}
