#pragma once

#include "game/records/Bags.h"

// What stores, bulletins and daily rewards exchange with the server.

namespace game {

/// The currency of a store's price. Page prices number theirs the other way round, see `CostType`.
enum class CurrencyType : int { CT_DIAMOND, CT_COIN, CT_HATERCOIN };

/// One item of the gamble store.
struct GambleItemRespData {
    int ID = 0;
    int CrrncyType = int(CurrencyType::CT_HATERCOIN);
    int Price = 1;

    FIELDS(GambleItemRespData, ID, CrrncyType, Price)
};

/// One sign-in reward. `ID` 0 is coins, 1 diamonds, 2 hater coins; any other value is an item.
struct DailyBonusSettingItem {
    int ID = 0;
    int Num = 0;

    FIELDS(DailyBonusSettingItem, ID, Num)
};

// Bulletins.

enum class BulletinType : int { BT_ACTIVITY, BT_REWARD, BT_OUTTER };

struct Bulletin {
    BulletinType Type = BulletinType::BT_ACTIVITY;
    std::string Content;
    int StartTimeStamp = 0;
    int EndTimeStamp = 0;
    int ID = 0;
    std::vector<RewardItem> RewardItems;

    FIELDS(Bulletin, Type, Content, StartTimeStamp, EndTimeStamp, ID, RewardItems)
};

// The catalogue of the test store. An entry's kind is named by its `Type`: "Diamond", "Coin", "BagItemData".

struct BaseStoreData {
    std::string Type;
    std::string Name;
    std::string Description;
    /// The web address of its picture.
    std::string Icon;

    virtual ~BaseStoreData() = default;
    virtual const RecordType& DynamicFields() const { return FieldsOf(); }
    /// Returns null for a record whose kind is missing or unknown.
    static std::shared_ptr<BaseStoreData> MakeFrom(const Json& from);
    /// Parses a record of any kind from its text. Throws JsonError.
    static std::shared_ptr<BaseStoreData> DeserializeStoreData(std::string_view text);

    FIELDS(BaseStoreData, Type, Name, Description, Icon)
};

struct DiamondStoreData : BaseStoreData {
    std::string ID;
    float Price = 0;
    std::string PriceString;
    std::string IAPType = "Consumable";
    int Num = 0;

    FIELDS_AFTER(BaseStoreData, DiamondStoreData, ID, Price, PriceString, IAPType, Num)
};

struct CoinStoreData : BaseStoreData {
    std::string CostType = "Diamond";
    int Price = 0;
    int Num = 0;

    FIELDS_AFTER(BaseStoreData, CoinStoreData, CostType, Price, Num)
};

struct BagItemStoreData : BaseStoreData {
    std::string CostType = "Diamond";
    int Price = 0;
    std::vector<ItemPointer> Datas;

    FIELDS_AFTER(BaseStoreData, BagItemStoreData, CostType, Price, Datas)
};

struct TabNameInfo {
    std::string TabName;
    std::string Translation;

    FIELDS(TabNameInfo, TabName, Translation)
};

/// A tab as it is sent: each entry is the JSON text of one record.
struct TabInfo {
    std::string TabName;
    std::vector<std::string> Info;

    FIELDS(TabInfo, TabName, Info)
};

struct TabInfoDeserialized {
    std::string TabName;
    std::vector<std::shared_ptr<BaseStoreData>> Info;

    FIELDS(TabInfoDeserialized, TabName, Info)
};

struct StoreData {
    std::vector<TabNameInfo> Tabs;
    std::vector<TabInfoDeserialized> TabsInfo;

    FIELDS(StoreData, Tabs, TabsInfo)
};

} // namespace game
