#include "engine/template/Event.h"

namespace Engine {

template class Event<>;
template class Event<bool>;
template class Event<int>;
template class Event<float>;
template class Event<std::string>;

}  // namespace Engine
