#pragma once

#include "core/types/EnumNames.h"

/// The windows. A window's template file bears its name.
NAMED_ENUM(UIName, None = 0, MessageBox, LoadingMask, InitialUI, LoginUI, MainUI, BattleUI, BattleVictoryUI, WorldUI,
           DebugUI, PMUI, PatchView, LanguageSelectionUI, HintUI, MailBoxUI, ChatUI, BuildingFocusUI, SystemMailBoxUI,
           FactoryUI, FactoryUpgrade, CommonBuildingUI, PVEResultUI, PVESweepUI, FactoryUIQualityPreview, WorksBureauUI,
           NotificationUI, FormUI, MailGroupInviteUI, AbilityFormUI, StorageUI, ResourceUseUI, SpeedUpItemUseUI,
           HeadquarterUI, BaseInformationUI, FleetOverviewUI, MaintenancePlantUI, ShipProduceUI, ShelterUI,
           ShipUpgradeUI, CaptainUI, FleetUI, TroopUI, CreateAndJoinGuildUI, GuildUI, GuildRelationUI, GuildMemberUI,
           GuildManageUI, ShipyardViewUI, ShipyardEquipUI, GuildBattleDetailUI, ReinforceUI, PowerTowerProduceUI,
           PowerTowerStorageUI, PowerTowerEquipUI, GoToWorldPositionUI, SortFilterUI, BookmarkCreateUI, BookmarkUI,
           GuildBuildingUI, GuildTrendUI, RedAlertUI, TransportUI, TimeSelectUI, AlertDisplayUI, BattleInputUI,
           GuildHelpUI, WorldBuildingPlaceUI, BuildWorldBuildingUI, MainScheduleUI, GuildFlagUI, StageMenuUI,
           CapitalProfileUI, MineInfoUI, SuperMineInfoUI, ReinforcementAmountUI, EmptyTileTapUI, BattleStoryUI,
           GuildBuildingListUI, WorldBuildingTapUI, GuildBoardUI, PowerTowerMainUI, CityWallRepair,
           CityWallDefenceSetting, CityWallEmmoUI, TroopDetailUI, SystemMailUI, WorldSceneMiniMapUI, PlayerInfoUI,
           TechUI, TechTreeUI, TechUpgradeUI, GiftStoreUI, SpecialPriceStoreUI, PlayerPortraitUI, PlayerChangeNameUI,
           MedalHintUI, PortUI, GovermentUI, ShipDistributedUI, CaptainExpItemUseUI, GuildRelationManageUI,
           GuildWarehouseUI, GuildAuthorityUI, GuildEditAuthorityUI, CaptainExpUI, AliensProfileUI, GuildRankingUI,
           CapitalBuffMenuUI, WarFeverDetailUI, StoreMenuUI, MedalLinkUI, GuildVerifyUI, RankingUI, StoreUI, ActivityUI,
           ActivityDetailUI, SearchUI, SettingUI, ActivityPremotionUI, NewbieQuestUI, ActivityRankUI,
           ActivityRewardRankUI, StoreRecommandUI, NewbieMaskUI, NewbieGuideUI, ShipShareUI, TalentUI, BlackListUI,
           WorldMapSearchUI, VipDailyBonusUI, VipWelfareUI, NewbieChapterUI, GuildSettingUI, GuildInvitationUI,
           ActivityWonderUI, ActivityWonderRankingUI, WorldMapWeaponUI, AidUI, GoldenQuestUI,
           WorldMapWeaponChooseTargetUI, WorldMapWeaponBuffUI, StageFleetUI, PlayerLevelUpUI, CaptainAbilityUI,
           CaptainRankUpUI, CaptainQualityUI, CaptainRandomSkillUI, PlayerInfoSettingUI, SystemMessageBox,
           NewbieRewardUI, EnvironmentSetupUI, MovieViewUI, PerformPictureUI, FakeAlertDisplayUI, NotificationSwitchUI,
           SignInUI, SelectRoleUI, BuildingUnlockHintUI, PiggyUI, ItemHintUI, MarqueeUI, PiggyDetailUI, PiggyPopUI,
           PowerUpUI, BaseHintUI, SevenDaysUI, KingdomSelectUI, RatingUI, WebViewUI, MaintainanceMessageBoxUI,
           ThirdPartyLoginUI, StorePopUI, PeriodicActivityUI, NestedActivityUI, AnimatedRewardUI);
