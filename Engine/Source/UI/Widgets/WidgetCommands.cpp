#include "Core/Console.h"
#include "Core/Log.h"
#include "Object/AssetLoading.h"
#include "UI/Widgets/UserWidget.h"
#include "UI/Widgets/WidgetScreen.h"
#include "World/Engine.h"

static void ShowWidget(const TArray<FString>& Arguments)
{
	UClass* Class = Arguments.IsEmpty() ? nullptr : LoadClass<UUserWidget>(nullptr, *Arguments[0]);
	if (UUserWidget* Widget = GEngine ? CreateWidget(GEngine->GameInstance, Class) : nullptr)
		Widget->AddToViewport(MAX_int32);
	else
		PG_LOG(LogTemp, Warning,
			TEXT("ShowWidget needs the class of a widget, such as /Game/GUI/WidgetCard.WidgetCard_C."));
}

static const FAutoConsoleCommand ShowWidgetCommand(
	TEXT("ShowWidget"), TEXT("Lays a widget of the given class over the game, to look at its design"), &ShowWidget);
static const FAutoConsoleCommand HideWidgetsCommand(TEXT("HideWidgets"), TEXT("Takes all widgets off the screen"),
	[](const TArray<FString>&) { FWidgetScreen::Get().RemoveAll(); });
