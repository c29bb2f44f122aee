#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlTinyMessageFrame.generated.h"

class UTWHUDImage;
class UTWHUDTextBox;

/** Short news: a frame slides in from the left, stays for a while and goes again, one message after the other. */
UCLASS()
class UPG2ControlTinyMessageFrame : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlTinyMessageFrame* Create(UTWHUDObject* Parent)
	{
		return Make<UPG2ControlTinyMessageFrame>(Parent);
	}
	void Init(UTWHUDObject* NewParent);

	/** An icon of 0 leaves the last one there. */
	void AddMessage(const FString& Header, const FString& Value, int32 IconIndex, float DisplaySeconds);
	bool IsShowing() const { return bShowing; }

private:
	struct FMessage
	{
		FString Header;
		FString Value;
		int32 IconIndex;
		float DisplaySeconds;
	};

	UPROPERTY()
	UTWHUDImage* Frame;
	UPROPERTY()
	UTWHUDObject* IconArea;
	UPROPERTY()
	UTWHUDImage* Icon;
	UPROPERTY()
	UTWHUDTextBox* ValueText;
	UPROPERTY()
	UTWHUDTextBox* HeaderText;
	TArray<FMessage> Messages;
	bool bShowing = false;

	void ShowNext();
	void ShowIcon(int32 IconIndex);
	void Slide(const TCHAR* TweenName, float TargetX, float Delay,
		void (UPG2ControlTinyMessageFrame::*OnFinished)(UObject*, FName));
	void HideTinyMessage(UObject* Target, FName TweenName);
	void OnHidden(UObject* Target, FName TweenName);
};
