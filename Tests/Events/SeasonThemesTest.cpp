#include "Core/Clock.h"
#include "MenuHUD/MenuFixture.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "SeasonThemes/PG2ControllerSeasonThemes.h"
#include "SeasonThemes/PG2SeasonThemeChristmasLightBulb.h"
#include "SeasonThemes/PG2SeasonThemeNewYearWidget.h"
#include "UI/Widgets/Image.h"
#include "UMG/Common/PG2Image.h"

namespace
{
class SeasonThemes : public testing::Test
{
protected:
	FMenuFixture Game;

	SeasonThemes() { Game.GameInstance->InitControllers(); }
	~SeasonThemes() override { FClock::Restart(); }

	void SetSection(const TCHAR* Name, const TCHAR* Json) const
	{
		Game.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(Name, Json);
	}
	void SetDay(const TCHAR* Day) const
	{
		FDateTime Date;
		ASSERT_TRUE(FDateTime::ParseIso8601(*(FString(Day) + TEXT(" 18:00")), Date));
		FClock::Stop(Date);
	}
	UPG2SeasonThemeNewYearWidget* ShowNewYear() const
	{
		auto* Widget = CreateWidget<UPG2SeasonThemeNewYearWidget>(Game.GameInstance);
		Widget->AddToViewport();
		Game.Frame(0.01f);
		Game.Frame(0.01f);
		return Widget;
	}
};
}

TEST_F(SeasonThemes, TheCalendarChooses)
{
	SetSection(TEXT("SeasonThemes"), TEXT(R"({"Themes": "Undated, Party, Spring"})"));
	SetSection(TEXT("Undated"), TEXT(R"({"Type": "HALLOWEEN"})"));
	SetSection(TEXT("Party"), TEXT(R"({"Type": "NEWYEAR", "FirstDay": "12-28", "LastDay": "01-02"})"));
	SetSection(TEXT("Spring"), TEXT(R"({"Type": "CHRISTMAS", "FirstDay": "03-01", "LastDay": "03-02"})"));
	const std::pair<const TCHAR*, const TCHAR*> Days[] = {{TEXT("2026-12-27"), TEXT("NONE")},
		{TEXT("2026-12-28"), TEXT("NEWYEAR")}, {TEXT("2027-01-02"), TEXT("NEWYEAR")},
		{TEXT("2027-01-03"), TEXT("NONE")}, {TEXT("2027-03-01"), TEXT("CHRISTMAS")},
		{TEXT("2027-03-02"), TEXT("CHRISTMAS")}, {TEXT("2027-03-03"), TEXT("NONE")}};
	for (const auto& [Day, Theme] : Days)
	{
		SetDay(Day);
		EXPECT_TEXT(Game.GameInstance->GetControllerSeasonThemes()->GetThemeName(), Theme) << FString(Day).ToUtf8();
	}
}

TEST_F(SeasonThemes, FireworksWaitBurstAndFade)
{
	const UPG2SeasonThemeNewYearWidget* Widget = ShowNewYear();
	ASSERT_FALSE(Widget->FireworksPool.IsEmpty());
	const FFireworkObject& Firework = Widget->FireworksPool[0];
	EXPECT_EQ(Firework.FireworkImageRef->GetRenderOpacity(), 0.0f);
	for (float Waited = 0.0f; Firework.Phase < 0.5f; Waited += 0.05f)
	{
		ASSERT_LT(Waited, 5.0f);
		Game.Frame(0.05f);
	}
	EXPECT_NEAR(Firework.FireworkImageRef->GetRenderOpacity(), 0.5f, 0.05f);

	ASSERT_GT(Widget->AllLights.Num(), 7);
	EXPECT_TEXT(
		Widget->AllLights[7]->LightImageRef->TWImageAtlasName, *Widget->AllLights[1]->LightImageRef->TWImageAtlasName);
}

TEST_F(SeasonThemes, FireworksCanBeForbidden)
{
	SetDay(TEXT("2026-12-31"));
	SetSection(TEXT("SeasonThemes"), TEXT(R"({"Themes": "Quiet"})"));
	SetSection(TEXT("Quiet"),
		TEXT(R"({"Type": "NEWYEAR", "FirstDay": "12-31", "LastDay": "12-31", "DisableFireworks": "TRUE"})"));
	EXPECT_TRUE(ShowNewYear()->FireworksPool.IsEmpty());
}
