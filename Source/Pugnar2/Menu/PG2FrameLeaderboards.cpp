#include "Menu/PG2FrameLeaderboards.h"

#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDScrollbox.h"

UPG2FrameLeaderboards* UPG2FrameLeaderboards::Create(UTWHUDScrollbox* List)
{
	return Make<UPG2FrameLeaderboards>(List->ScrollArea);
}

void UPG2FrameLeaderboards::Init(UTWHUDObject* ScrollArea)
{
	Super::Init(ScrollArea);
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	ServerController = Game ? Game->GetControllerServer() : nullptr;
}

void UPG2FrameLeaderboards::ShowRows(int32 Count)
{
	for (int32 Index = 0; Index < Children.Num(); ++Index)
	{
		GetChild(Index)->SetActive(Index < Count);
		GetChild(Index)->SetPosition({0.0f, GetRowHeight() * static_cast<float>(Index)});
	}
	bFilled = Count > 0;
	const UTWHUDObject* List = Parent->Parent;
	SetSize({List->GetSize().X, GetRowHeight() * static_cast<float>(Count)});
	Parent->SetSize(Size);
}
