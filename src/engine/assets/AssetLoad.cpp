/*
 * Puts a load into the LoadQueue and at once returns the state that the queued work will fill in.
 */
#include "engine/assets/AssetLoad.h"

#include "engine/loop/LoadQueue.h"
#include "engine/loop/Runtime.h"

namespace Engine {

std::shared_ptr<const AssetLoadState> StartAssetLoad(Runtime& runtime, std::function<void(AssetLoadState&)> load) {
    const auto state = std::make_shared<AssetLoadState>();
    runtime.Service<LoadQueue>().Add([&runtime, state, load = std::move(load)] {
        try {
            load(*state);
        } catch (const std::exception& error) {
            state->error = error.what();
            runtime.LogException("loading an asset");
        }
        // Set after a failure too, or whoever waits for the load would wait forever.
        state->done = true;
    });
    return state;
}

}  // namespace Engine
