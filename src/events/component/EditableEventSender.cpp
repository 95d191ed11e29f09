/*
 * Sends events that are described in scene data to the process-wide bus. The operations choose
 * entries by position, by id or all at once, and each chosen entry passes through SendEvent, which
 * resolves its name and adds its parameters and tag. An entry whose name resolves to None is
 * logged and skipped, so the rest of a batch still goes out.
 */
#include "events/component/EditableEventSender.h"

#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/template/Operations.h"
#include "events/component/EditableEvent.h"

ENGINE_COMPONENT(EditableEventSender);
ENGINE_OPERATION(EditableEventSender, SendEventSingle);
ENGINE_OPERATION(EditableEventSender, SendEventByIndex);
ENGINE_OPERATION(EditableEventSender, SendEventById);
ENGINE_OPERATION(EditableEventSender, SendEventAllById);
ENGINE_OPERATION(EditableEventSender, SendEventAll);

void EditableEventSender::SendEventSingle() {
    SendEventByIndex(0);
}

void EditableEventSender::SendEventByIndex(int index) {
    // An index out of range sends nothing, so SendEventSingle does nothing on an empty list.
    if (index >= 0 && std::size_t(index) < eventDatas.Size()) SendEvent(*eventDatas[std::size_t(index)]);
}

void EditableEventSender::SendEvent(const EventData& data) {
    const auto name = ORVUtility::GetCurrentEnumValueFromString<EditableEventName>(data.EventName.Get());
    if (name == EditableEventName::None) {
        CommonUtility::Debug::LogWarningFormat("eventName doesn't exist {0}", data.EventName.Get());
        return;
    }
    auto event = EditableEvent::Allocate(name, data.Parameters);
    if (data.Tag > 0) event->SetEventTag(data.Tag.Get());
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(event));
}

void EditableEventSender::SendEventById(const std::string& id) {
    for (const auto& data : eventDatas)
        if (data->Id.Get() == id) return SendEvent(*data);
}

void EditableEventSender::SendEventAllById(const std::string& id) {
    for (const auto& data : eventDatas)
        if (data->Id.Get() == id) SendEvent(*data);
}

void EditableEventSender::SendEventAll() {
    for (const auto& data : eventDatas) SendEvent(*data);
}
