#include "Object/AssetLoading.h"
#include "RemoteConfig/PG2ContentLoader.h"
#include "Support/Test.h"

namespace
{
class ContentLoader : public testing::Test
{
protected:
	UPG2ContentLoader* Loader = NewObject<UPG2ContentLoader>();
	FString Log;

	/** Everything that is an object can be loaded; classes always are. */
	UPG2AssetItem* MakeItem(bool bExists = true, const FName& Tag = NAME_None)
	{
		return UPG2AssetItem::CreateFromPath(
			bExists ? TEXT("/Script/Pugnar2.PG2AssetItem") : TEXT("/Game/Nothing.Nothing"), Tag);
	}

	UPG2ContentLoaderPackage* MakePackage(const TCHAR* Name, const FName& Tag = NAME_None)
	{
		return Loader->CreatePackage(FOnPackageLoaded::CreateLambda(
										 [this, Name](UPG2ContentLoaderPackage*) { Log += FString(Name) + TEXT(" "); }),
			FOnPackageFailed::CreateLambda([this, Name](UPG2ContentLoaderPackage*, EPG2AssetStatus Status)
				{ Log.Appendf(TEXT("%s!%d "), Name, static_cast<int32>(Status)); }),
			Tag);
	}

	void Tick()
	{
		Loader->Tick(0.1f);
		FStreamableManager::Tick(1.0);
	}
};
}

TEST_F(ContentLoader, LoadsUrgentPackagesFirst)
{
	const TCHAR* Names[] = {
		TEXT("a"), TEXT("b"), TEXT("c"), TEXT("d"), TEXT("e"), TEXT("f"), TEXT("g"), TEXT("urgent")};
	for (const TCHAR* Name : Names)
	{
		UPG2ContentLoaderPackage* Package = MakePackage(Name);
		Package->AddAssetItem(MakeItem(true, Name));
		Loader->AddPackage(Package, FString(Name) == TEXT("urgent") ? 4 : 0);
	}
	Tick();
	EXPECT_TEXT(Log, TEXT(""));
	Tick();
	EXPECT_TEXT(Log, TEXT("urgent a b c d e "));
	Tick();
	EXPECT_TEXT(Log, TEXT("urgent a b c d e f g "));
}

TEST_F(ContentLoader, LoadsForAllWhoWaitForTheSame)
{
	const auto Ask = [this](const TCHAR* Name, const FName& Use)
	{
		UPG2ContentLoaderPackage* Package = MakePackage(Name);
		Package->AddAssetItem(MakeItem(true, Use));
		return Loader->AddPackage(Package);
	};
	UPG2ContentLoaderPackage* First = Ask(TEXT("first"), TEXT("glove"));
	EXPECT_EQ(Ask(TEXT("second"), TEXT("glove")), First);
	EXPECT_NE(Ask(TEXT("other"), TEXT("boot")), First) << "the same asset for another use";
	Tick();
	Tick();
	EXPECT_TEXT(Log, TEXT("first second other "));
}

TEST_F(ContentLoader, JudgesEachItemByItself)
{
	UPG2ContentLoaderPackage* Package = MakePackage(TEXT("package"));
	UPG2AssetItem* Good = MakeItem();
	for (UPG2AssetItem* Item : {MakeItem(false), Good, MakeItem()})
	{
		Package->AddAssetItem(Item);
		Package->AddItemDelegates(Item,
			FOnAssetItemLoaded::CreateLambda([this](UPG2AssetItem*) { Log += TEXT("good "); }),
			FOnAssetItemFailed::CreateLambda([this](UPG2AssetItem*, EPG2AssetStatus) { Log += TEXT("bad "); }));
	}
	EXPECT_EQ(Package->GetAssetItems().Num(), 2);
	Loader->AddPackage(Package);
	EXPECT_TRUE(Loader->IsPackageLoading(Package));
	Tick();
	Tick();
	EXPECT_TEXT(Log, TEXT("bad good good package!2 "));
	EXPECT_FALSE(Loader->IsPackageLoading(Package));
	EXPECT_EQ(Good->GetLoadedObject(), UPG2AssetItem::StaticClass());
}

TEST_F(ContentLoader, CancelsByTag)
{
	for (const TCHAR* Name : {TEXT("hair"), TEXT("boots")})
	{
		UPG2ContentLoaderPackage* Package = MakePackage(Name, Name);
		Package->AddAssetItem(MakeItem(true, Name));
		Loader->AddPackage(Package);
	}
	Loader->CancelPackagesWithTag(TEXT("boots"), false);
	EXPECT_TEXT(Log, TEXT("boots!1 "));
	Tick();
	Loader->CancelAll();
	Tick();
	EXPECT_TEXT(Log, TEXT("boots!1 hair!1 "));
}

TEST(AssetItem, FindsWhatComesAlong)
{
	UPG2AssetItem* Item = UPG2AssetItem::CreateFromPath(TEXT("Gloves/Red.Red"));
	Item->AddAsset(TEXT("Left{1;3}"));
	Item->AddAsset(TEXT("Left"));
	Item->AddAsset(TEXT("/ControllerContent/Other/Right.Right"));
	ASSERT_EQ(Item->AdditionalObjects.Num(), 2);
	EXPECT_TEXT(
		Item->AdditionalObjects[0].Path.ToString(), TEXT("/Game/Characters/Boxer/Customization/Gloves/Left.Left"));
	EXPECT_TEXT(Item->AdditionalObjects[1].Path.ToString(), TEXT("/Game/Other/Right.Right"));
	ASSERT_TRUE(Item->FindSlots(TEXT("Left")));
	EXPECT_EQ(*Item->FindSlots(TEXT("Left")), (TArray<int32>{1, 3}));
}
