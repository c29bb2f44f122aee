#include "ProfilePages/PG2ControllerProfileInfo.h"

#include "Core/Clock.h"
#include "Fighter/PG2FighterProfile.h"
#include "MenuHUD/MenuFixture.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "ProfilePages/PG2NewProfileAvatarChangePopupWidget.h"
#include "ProfilePages/PG2NewProfileAvatarContainerWidget.h"
#include "ProfilePages/PG2NewProfileFlagButtonWidget.h"
#include "ProfilePages/PG2NewProfileFlagNameChangePopupWidget.h"
#include "ProfilePages/PG2NewProfileInfoSectionWidget.h"
#include "Shared/PG2Countries.h"
#include "Store/PG2ShopItemWidget.h"
#include "World/GameplayStatics.h"

namespace
{
class ProfileInfo : public testing::Test
{
protected:
	FMenuFixture Menu{TEXT("Start")};
	UPG2ControllerProfileInfo* Controller = nullptr;
	UPG2PlayerProfile* Own = nullptr;

	void SetUp() override
	{
		Menu.Tick(0.5f, 0.1f);
		Menu.GameInstance->InitControllers();
		Controller = Menu.GameInstance->GetControllerProfileInfo();
		Own = Menu.GameInstance->GetPlayerProfile();
	}

	static UPG2PlayerProfile* MakeProfile(int32 AccountId)
	{
		UPG2PlayerProfile* Profile = NewObject<UPG2PlayerProfile>();
		Profile->SetAccountId(AccountId);
		return Profile;
	}
	static FString Find(const TArray<FPostFightStatistic>& Page, const TCHAR* Name)
	{
		for (const FPostFightStatistic& Line : Page)
		{
			if (Line.Name == Name)
				return Line.Value;
		}
		return TEXT("absent");
	}
};
}

TEST_F(ProfileInfo, OthersAreKeptForAWhile)
{
	for (int32 Id = 1; Id <= 9; ++Id)
		Controller->AddCachedProfile(MakeProfile(Id));
	EXPECT_EQ(Controller->FindCachedProfile(1), nullptr);
	UPG2PlayerProfile* Second = Controller->FindCachedProfile(2);
	ASSERT_TRUE(Second);
	Controller->AddCachedProfile(MakeProfile(2));
	EXPECT_EQ(Controller->FindCachedProfile(2), Second);

	FClock::SetUtc(FClock::GetUtc() + FTimespan::FromMinutes(15));
	EXPECT_EQ(Controller->FindCachedProfile(2), nullptr);
	EXPECT_EQ(Controller->FindCachedProfile(Own->GetAccountId()), Own);
}

TEST_F(ProfileInfo, PagesTellWhatWasCounted)
{
	FKeyedRecord& Records = Own->GetFightStatsData();
	EXPECT_TEXT(Find(Controller->GetStyleStatistics(), TEXT("SHORTEST ROUND")), "N/A");
	EXPECT_TEXT(Find(Controller->GetStyleStatistics(), TEXT("PUNCHES THAT LANDED")), "0%");
	Records.SetInt(TEXT("HAPL"), 7);
	Records.SetInt(TEXT("HAPC"), 9);
	Records.SetInt(TEXT("SRW"), 42);
	Records.SetFloat(TEXT("CAP"), 49.5f);
	EXPECT_TEXT(Find(Controller->GetStyleStatistics(), TEXT("SHORTEST ROUND")), "42s");
	EXPECT_TEXT(Find(Controller->GetStyleStatistics(), TEXT("PUNCHES THAT LANDED")), "78%");
	EXPECT_EQ(Controller->GetBasicInfo().Progress[0].Value, 50);

	EXPECT_TEXT(Find(Controller->GetProfileSummary(), TEXT("DAYS IN THE GYM")), "1");
	Own->SetCreationTime(FClock::GetUtc().ToUnixTimestamp() - 86400);
	EXPECT_TEXT(Find(Controller->GetProfileSummary(), TEXT("DAYS IN THE GYM")), "2");
}

TEST_F(ProfileInfo, RemembersTheLastFiveFights)
{
	using enum EFightResult;
	for (const EFightResult Result : {EFR_Lose, EFR_Win, EFR_Draw, EFR_LoseByKD, EFR_Win, EFR_WinByKD})
		Controller->AddLastFightResult(Result);
	const TArray<EFightResult> Expected = {EFR_Win, EFR_Win, EFR_Lose, EFR_Draw, EFR_Win};
	EXPECT_TRUE(Controller->GetLastFightResults() == Expected);

	Controller->SetFightRecordFromText(TEXT("CA 10 2 x"));
	const FPIFightsInfo Career = Controller->GetFightRecords()[0];
	EXPECT_EQ(Career.Wins, 10);
	EXPECT_EQ(Career.Losses, 2);
	EXPECT_EQ(Career.KnockoutWins, 0);
}

TEST_F(ProfileInfo, VisitorsSeeWhatABoxerCanDoAndWhereToGetHim)
{
	const FPIBoxerInfo Butcher{TEXT("BUTCHER"), TEXT("body_24")};
	UPG2FighterProfile& Fighter = *Own->GetCurrentFighter();
	EXPECT_GT(Controller->MakeFighter(Butcher)->GetStatValue(EFighterStat::EFS_Strength),
		Fighter.GetStat(EFighterStat::EFS_Strength));
	EXPECT_EQ(Fighter.GetEquippedItem(ECustomizableAppearanceType::ECAT_Body), nullptr);

	EXPECT_TEXT(Controller->FindSkinOffer(Butcher), "ButcherOffer");
	Fighter.AddInventoryItem(ECustomizableAppearanceType::ECAT_Body, Butcher.ItemUID);
	EXPECT_TEXT(Controller->FindSkinOffer(Butcher), "");
}

TEST_F(ProfileInfo, ClothesAreAsGoodAsTheirOwnerHasMadeThem)
{
	constexpr ECustomizableAppearanceType Place = ECustomizableAppearanceType::ECAT_Gloves;
	const TCHAR* const Gloves = TEXT("glo_com02_01");
	UPG2PlayerProfile* Other = MakeProfile(7);
	Other->GetCurrentFighter()->EquipItem(Place, Gloves);
	Other->GetCurrentFighter()->RaiseItemLevel(Place, Gloves);
	Controller->AddCachedProfile(Other);
	Controller->RequestProfile(7);
	UPG2NewProfileInfoSectionWidget* Page = CreateWidget<UPG2NewProfileInfoSectionWidget>(Menu.GameInstance);
	Page->Refresh();
	ASSERT_TRUE(Page->GlovesWidgetRef);
	EXPECT_EQ(Page->GlovesWidgetRef->GetItem().OwnedLevel, 1);
}

TEST_F(ProfileInfo, EveryPictureAndEveryCountryCanBeChosen)
{
	UGameplayStatics::OpenLevel(Menu.GameInstance, TEXT("Menu_Back"));
	for (int32 Frame = 0; Frame < 5; ++Frame)
		Menu.Frame();
	const auto GetPopup = [this] { return Menu.GetHUD()->GetPopupController()->GetTopPopup()->GetPopupObject(); };
	UPG2NewProfileAvatarChangePopupWidget::Open(*Menu.GetHUD());
	auto* Pictures = Cast<UPG2NewProfileAvatarChangePopupWidget>(GetPopup());
	ASSERT_TRUE(Pictures);
	UPG2NewProfileAvatarContainerWidget* First = Pictures->ScrollBoxAvatarElements[0];
	EXPECT_FALSE(First->SelectedFrameImageRef->IsVisible()) << "Nobody has chosen it yet";
	First->SelectButtonReleased();
	EXPECT_TRUE(First->SelectedFrameImageRef->IsVisible());
	EXPECT_TEXT(Own->GetAvatarId(), *First->GetAvatarId());

	UPG2NewProfileFlagNameChangePopupWidget::Open(*Menu.GetHUD());
	auto* Flags = Cast<UPG2NewProfileFlagNameChangePopupWidget>(GetPopup());
	ASSERT_TRUE(Flags);
	EXPECT_TRUE(Flags->ScrollBoxFlagElements[2]->SetSelected(TEXT("UA")));
	for (const FPG2Country& Country : PG2Countries)
	{
		int32 Offered = 0;
		for (UPG2NewProfileFlagButtonWidget* Flag : Flags->ScrollBoxFlagElements)
			Offered += Flag->SetSelected(Country.Code);
		EXPECT_EQ(Offered, 1) << FString(Country.Code).ToUtf8();
	}
}
