#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlFrameHeader.generated.h"

class UTWHUDTextBox;

/** The title of a frame: 1 on a light strip, 2 between two lines, 3 with stars above a line. Other types are empty. */
UCLASS()
class UPG2ControlFrameHeader : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlFrameHeader* Create(UTWHUDObject* Parent, const FName& LayoutName, int32 HeaderType,
		const FString& TitleText, const FName& TitleLayoutName = NAME_None)
	{
		return Make<UPG2ControlFrameHeader>(Parent, LayoutName, HeaderType, TitleText, TitleLayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, int32 HeaderType, const FString& TitleText,
		const FName& TitleLayoutName = NAME_None);

	/** Null for an empty header. */
	UPROPERTY()
	UTWHUDTextBox* Title;

private:
	/** One at each end. */
	void AddStars();
	void AddLine(float X, float Y, float Width);
};
