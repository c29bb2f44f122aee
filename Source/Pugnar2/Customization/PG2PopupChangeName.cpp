#include "Customization/PG2PopupChangeName.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Customization/PG2PopupFighterCreatorNameProblem.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"

namespace
{
bool IsSeparator(TCHAR Character)
{
	return Character == ' ' || Character == '-' || Character == '_';
}

}

void UPG2PopupChangeName::Init(UTWHUDObject* NewParent, const FString& Name)
{
	Super::Init(NewParent);
	// A fighter needs a name.
	bClosableByBack = false;
	bWantsTick = true;
	SetCloseButtonActive(false);
	SetHeaderText(GetText(TEXT("FIGHTER_CREATOR"), TEXT("ENTER_YOUR_NAME")));
	bProposed = Name.IsEmpty();
	CurrentName = bProposed ? TEXT("Boxer") + FString::FromInt(FMath::RandHelper(256)) : Name;
	MakeNameField();
	InappropriateText = UTWHUDTextBox::Create(this, TEXT("area_text_whats_your_name"),
		GetText(TEXT("FIGHTER_CREATOR"), TEXT("INAPPRNAME")),
		{.Font = UPG2HUDAssets::Get()->FontHandle40, .Alignment = TBA_Centered, .Color = PaletteRed});
	InappropriateText->Alpha = 0.0f;

	UPG2ControlButtonRhomboid* AcceptButton = UPG2ControlButtonRhomboid::Create(
		this, TEXT("area_btn_accept"), GetText(TEXT("FIGHTER_CREATOR"), TEXT("FCACCEPT")));
	AcceptButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Accept(); });
	Keyboard.OnTextTyped.BindUObject(this, &UPG2PopupChangeName::ShowDraft);
	Keyboard.OnTextEntered.BindWeakLambda(this, [this](const FString&) { Accept(); });
}

void UPG2PopupChangeName::MakeNameField()
{
	constexpr FLinearColor Top(0.188f, 0.204f, 0.216f), Bottom(0.145f, 0.161f, 0.165f);
	UTWHUDButton* Field = UTWHUDButton::Create(this, TEXT("area_name_space"));
	Field->bAnimateOnTouch = false;
	UPG2ControlRectangle* Face = UPG2ControlRectangle::Create(Field, NAME_None, Top);
	Face->SetVerticalGradient(Top, Bottom);
	Face->SetSize(Field->GetSize());
	NameText = UTWHUDTextBox::Create(
		Field, NAME_None, CurrentName, {.Font = UPG2HUDAssets::Get()->FontHandle72, .Alignment = TBA_Centered});
	NameText->SetSize(Field->GetSize());
	Cursor = UPG2ControlRectangle::Create(Field, NAME_None, PaletteWhite);
	Cursor->SetSize(Field->GetSize() * FVector2D(0.006f, 0.6f));
	Owner->TweenManager->AddTween(Cursor, TEXT("Blink"), &Cursor->Alpha, 1.0f, 0.0f,
		{.Duration = 0.6f, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Bounce});
	ShowDraft(bProposed ? FString() : CurrentName);
	Field->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { BeginTyping(); });
}

void UPG2PopupChangeName::BeginTyping()
{
	Keyboard.Listen(Owner, Draft);
}

/** Without a letter, the present name stands there. */
void UPG2PopupChangeName::ShowDraft(const FString& Text)
{
	Draft = Text;
	NameText->SetText(Draft.IsEmpty() ? CurrentName : Draft);
}

void UPG2PopupChangeName::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	const float Before = Draft.IsEmpty() ? NameText->GetTextSize().X : NameText->GetWidthOf(Keyboard.GetCaret());
	const FVector2D& Field = NameText->GetSize();
	Cursor->SetPosition(
		{(Field.X - NameText->GetTextSize().X) / 2.0f + Before + 3.0f, (Field.Y - Cursor->GetSize().Y) / 2.0f});
}

void UPG2PopupChangeName::OnShow()
{
	OnNameChanged.Broadcast(CurrentName);
	BeginTyping();
}

void UPG2PopupChangeName::SetPopupActive(bool bNewActive)
{
	Super::SetPopupActive(bNewActive);
	// Nobody types a name into the question that lies over it.
	if (!bNewActive)
		Keyboard.Close();
}

const TCHAR* UPG2PopupChangeName::FindFault(const FString& Name)
{
	const FString Forbidden = TEXT(".*/'|][+=~`");
	int32 Separators = 0;
	bool bTwoTogether = false;
	for (int32 Index = 0; Index < Name.Len(); ++Index)
	{
		if (Forbidden.Contains(Name.Mid(Index, 1)))
			return TEXT("YOURNAMESHOULD");
		Separators += Name[Index] == ' ';
		bTwoTogether |= Index > 0 && IsSeparator(Name[Index]) && IsSeparator(Name[Index - 1]);
	}
	if (Name.Len() < ShortestName || Name.Len() > LongestName)
		return TEXT("YOURNAMESHOULD");
	if (Separators == Name.Len())
		return TEXT("WRONGNAME");
	if (IsSeparator(Name[0]))
		return TEXT("YOURNAMESHOULDSTART");
	if (IsSeparator(Name[Name.Len() - 1]))
		return TEXT("YOURNAMESHOULDEND");
	return bTwoTogether ? TEXT("YOURNAMESHOULDSPECIALSIGNS") : nullptr;
}

bool UPG2PopupChangeName::IsInappropriate(const FString& Name) const
{
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerOnlineSettings* Settings = Game ? Game->GetControllerOnlineSettings() : nullptr;
	return Settings && Settings->GetBool(TEXT("Enabled"), TEXT("ProfanityFilter")) && PG2Utils::IsProfane(Name, this);
}

bool UPG2PopupChangeName::TakeName(const FString& Text)
{
	if (const TCHAR* Fault = FindFault(Text))
	{
		ShowNameProblem(GetText(TEXT("POPUPS"), Fault));
		return false;
	}
	if (IsInappropriate(Text))
	{
		Owner->TweenManager->AddOrReplaceTween(InappropriateText, TEXT("HideInappropriate"), &InappropriateText->Alpha,
			1.0f, 0.0f, {.Duration = 3.0f, .Method = InterpolationMethod_SmoothstepIn});
		BeginTyping();
		return false;
	}
	CurrentName = Text;
	bProposed = false;
	OnNameChanged.Broadcast(CurrentName);
	return true;
}

void UPG2PopupChangeName::ShowNameProblem(const FString& Message)
{
	UPG2PopupController* Popups = Cast<APG2HUD>(Owner)->GetPopupController();
	UPG2PopupFighterCreatorNameProblem* Problem = UPG2PopupFighterCreatorNameProblem::Create(Popups);
	Problem->TextBoxMessage->SetText(Message);
	Popups->PresentPopup(Problem);
}

void UPG2PopupChangeName::Accept()
{
	if (!Draft.IsEmpty() && !Draft.Equals(CurrentName) && !TakeName(Draft))
		return;
	Dismiss();
	if (const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>())
		Game->GetControllerGameEvents()->GetEventsList()->SendNameDecision(bProposed);
	OnAccepted.ExecuteIfBound();
}
