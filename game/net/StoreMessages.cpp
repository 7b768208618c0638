/*
 * Turns the reply into a catalogue, tab by tab and in the server's order; one entry that can't be
 * parsed abandons the whole conversion.
 */
#include "game/net/StoreMessages.h"

namespace game {

StoreData GetStoreDataResMessage::ToStoreData() const {
    StoreData catalogue;
    catalogue.Tabs = Tabs;
    for (const TabInfo& tab : TabsInfo) {
        TabInfoDeserialized& read = catalogue.TabsInfo.emplace_back();
        read.TabName = tab.TabName;
        for (const std::string& entry : tab.Info) read.Info.push_back(BaseStoreData::DeserializeStoreData(entry));
    }
    return catalogue;
}

} // namespace game
