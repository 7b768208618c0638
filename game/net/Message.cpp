/*
 * Hands out odd ids from one counter, and stamps new requests with one unless `BlankRequests` is
 * on.
 */
#include "game/net/Message.h"

#include "engine/base/Device.h"

#include <limits>

namespace game {

static int curID = 1;

int MsgIDGenerator::NextID() {
    const int id = curID;
    // 2147483647 is odd, so it is still handed out; the next id is then 1, since adding 2 would
    // overflow.
    curID = id > std::numeric_limits<int>::max() - 2 ? 1 : id + 2;
    return id;
}

void MsgIDGenerator::Reset() {
    curID = 1;
}

BaseReqMessage::BaseReqMessage() {
    if (BlankRequests::On()) return;
    const DeviceInfo device = Device::Info();
    IP = device.address;
    DeviceID = device.id;
    DeviceModel = device.model;
    DeviceName = device.name;
    ScreenWidth = device.windowWidth;
    ScreenHeight = device.windowHeight;
    MsgID = MsgIDGenerator::NextID();
}

} // namespace game
