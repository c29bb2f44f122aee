#include "Controls/PG2ControlRewardWidget.h"

#include "Controls/PG2ControlImage3d.h"
#include "MenuHUD/PG2HUD.h"
#include "Store/PG2StoreUtils.h"
#include "UI/Canvas/Texture2D.h"
#include "UI/Widgets/ScaleBox.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2ControlRewardWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (LoadingCircleIconImageRef)
		LoadingCircleIconImageRef->SetVisibility(ESlateVisibility::Collapsed);
	if (RewardIconRef)
		IconSize = RewardIconRef->Brush.ImageSize;
	ApplyTexts(FString(), FString());
}

void UPG2ControlRewardWidget::NativeDestruct()
{
	ReleaseItem();
	Super::NativeDestruct();
}

void UPG2ControlRewardWidget::SetupRewardFromString(const FString& Reward)
{
	if (!Reward.IsEmpty())
		Show(FRewardLook::Find(Reward));
}

void UPG2ControlRewardWidget::Show(const FRewardLook& NewLook)
{
	Look = NewLook;
	ReleaseItem();
	if (RewardIconParentScaleBoxRef)
		RewardIconParentScaleBoxRef->SetRenderScale(FVector2D(Look.IconScale));
	if (RewardIconRef)
	{
		RewardIconRef->SetBrushSize(IconSize);
		RewardIconRef->ShowAtlasItem(Look.Icon);
		RewardIconRef->SetVisibility(
			Look.Icon.IsEmpty() ? ESlateVisibility::Hidden : ESlateVisibility::HitTestInvisible);
	}
	ApplyTexts(Look.GetCountedTitle(), Look.Description);
	if (Look.Item)
		ShowItem();
}

void UPG2ControlRewardWidget::ApplyTexts(const FString& Title, const FString& Description)
{
	if (DescriptionLine1Ref)
		DescriptionLine1Ref->SetString(Title);
	if (DescriptionLine2Ref)
		DescriptionLine2Ref->SetString(Description);
}

void UPG2ControlRewardWidget::ShowItem()
{
	APG2HUD* HUD = GetHUD();
	if (!HUD || !RewardIconRef)
		return;
	RewardRender = UPG2ControlImage3d::CreateUnseen(*HUD);
	RewardRender->OnImageReady.AddUObject(this, &UPG2ControlRewardWidget::OnItemImageReady);
	RewardRender->SetItem(Look.Item);
}

void UPG2ControlRewardWidget::OnItemImageReady(bool bReady)
{
	if (!bReady || !RewardIconRef || !RewardRender)
		return;
	RewardIconRef->SetBrushFromTexture(RewardRender->GetIconTexture());
	RewardIconRef->SetBrushSize(IconSize);
}

void UPG2ControlRewardWidget::ReleaseItem()
{
	if (RewardRender)
		RewardRender->Destroy();
	RewardRender = nullptr;
}
