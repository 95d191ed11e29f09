#include "app/web/WebViewManager.h"

#include "core/log/Debug.h"

void WebViewManager::OpenURL(const std::string& url) {
    CommonUtility::Debug::LogWarningFormat("There is no web view to show {0}", url);
}
