/*
 * Numbers objects from 1 upwards and hands Destroy to the runtime once; repeated calls do nothing.
 */
#include "engine/object/Object.h"

#include "engine/loop/Runtime.h"

namespace Engine {

Object::Object()
    : _id([] {
          static Id last = 0;
          return ++last;
      }()) {}

void Object::Destroy() {
    if (_ending) return;
    _ending = true;
    Runtime::Current().DestroyLater(*this);
}

}  // namespace Engine
