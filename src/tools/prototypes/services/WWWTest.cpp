#include "tools/prototypes/services/WWWTest.h"

#include "core/text/ORVUtility.h"
#include "engine/loop/Runtime.h"
#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(WWWTest);

void WWWTest::OnStart() {
    const auto log = [this](const std::string& text) { GetRuntime().GetLog().Write(Engine::LogLevel::Info, text); };
    for (const int number : {123, 1234, 12345, 120, 1230, 12340, 100, 1200, 12300, 0, 1000, 12000})
        log(ORVUtility::ConvertToKmb(number));
    log(ORVUtility::ConvertIntToStringWithCommas(1'000'000'000));
}
