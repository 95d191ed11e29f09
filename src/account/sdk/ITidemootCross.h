#pragma once

#include <string>

namespace Tidemoot {

/// The community app's plug-in on one platform. It answers through TidemootCross.
class ITidemootCross {
public:
    virtual ~ITidemootCross() = default;

    virtual void SignIn(const std::string& sdkId, const std::string& accountId, const std::string& nickName,
                        int skinType) = 0;
    virtual void SignOut() = 0;
    virtual void StartBrowser(const std::string& url) = 0;
    virtual void CheckNotify() = 0;
    virtual void SetNotifyActive(bool state) = 0;
};

/// Stands in where there is no plug-in.
class TidemootNotSupport final : public ITidemootCross {
public:
    void SignIn(const std::string&, const std::string&, const std::string&, int) override {}
    void SignOut() override {}
    void StartBrowser(const std::string&) override {}
    void CheckNotify() override {}
    void SetNotifyActive(bool) override {}
};

}  // namespace Tidemoot
