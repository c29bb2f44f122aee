#include "Popups/PG2PopupArenasIntroductionWidget.h"

#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerDeeplinks.h"
#include "Menu/PG2ControllerArenasIntroduction.h"
#include "Popups/PG2ArenaIntroductionElementWidget.h"
#include "Popups/PopupReport.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2PopupArenasIntroductionWidget::NativeOnInitialized()
{
	using F = UPG2PopupArenasIntroductionWidget;
	Super::NativeOnInitialized();
	OnRelease(CloseButtonRef, &F::CloseButtonReleased);
	OnRelease(MainButtonRef, &F::ButtonReleased);
}

void UPG2PopupArenasIntroductionWidget::Setup(EArenasIntroduction NewPayerState, const FString& NewWhere)
{
	PayerState = NewPayerState;
	Where = NewWhere;
	const UPG2ControllerArenasIntroduction& Arenas = *GetPG2GameInstance()->GetControllerArenasIntroduction();
	int32 Index = 0;
	for (const auto& [Tile, Picture] : {std::pair(Arena1WidgetRef, TEXT("IT_popup_newarenas_airport")),
			 std::pair(Arena2WidgetRef, TEXT("IT_popup_newarenas_chinatown")),
			 std::pair(Arena3WidgetRef, TEXT("IT_popup_newarenas_metrodome"))})
	{
		Tile->ArenaImageRef->ShowAtlasItem(Picture);
		WidgetHelpers::SetText(Tile->ArenaNameTextRef, Arenas.GetArenaName(Index++));
	}
	const FArenasIntroductionTexts Texts = Arenas.GetTexts(PayerState);
	WidgetHelpers::SetText(TitleTextRef, Texts.Title);
	WidgetHelpers::SetText(MainTextRef, Texts.Text);
	MainButtonRef->SetButtonText(Texts.Button);
}

void UPG2PopupArenasIntroductionWidget::SendDecision(const FString& Decision) const
{
	PopupReport::Send(*GetPG2GameInstance(), TEXT("popup.ArenasIntroduction"),
		{.Texts = {{TEXT("decision"), Decision}, {TEXT("where"), Where}},
			.Integers = {{TEXT("isPayer"), PayerState == EArenasIntroduction::AfterPurchase ? 1 : 0}}});
}

void UPG2PopupArenasIntroductionWidget::ButtonReleased()
{
	UPG2ControllerArenasIntroduction& Arenas = *GetPG2GameInstance()->GetControllerArenasIntroduction();
	const bool bLeadsOn = PayerState == EArenasIntroduction::OnRequest;
	const FString Link = bLeadsOn ? Arenas.GetLink() : FString();
	SendDecision(bLeadsOn ? Link : TEXT("OK"));
	UPG2ControllerDeeplinks& Links = *GetPG2GameInstance()->GetControllerDeeplinks();
	Dismiss();
	if (Link.Contains(TEXT("goto-")))
		Links.ExecuteSingleCommand(Link, false, TEXT("popup.ArenasIntroduction"));
}

void UPG2PopupArenasIntroductionWidget::OnCloseRequested()
{
	SendDecision(TEXT("Exit"));
	Dismiss();
}
