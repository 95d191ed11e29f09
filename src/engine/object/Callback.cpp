/*
 * Instantiates the callback lists that the header declares extern; each form declared there needs
 * its line here.
 */
#include "engine/object/Callback.h"

namespace Engine {

template class CallbackList<>;
template class CallbackList<bool>;
template class CallbackList<int>;
template class CallbackList<float>;
template class CallbackList<std::string>;

}  // namespace Engine
