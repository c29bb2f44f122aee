#pragma once

#include "World/Actor.h"
#include "PG2SceneManager.generated.h"

class ACameraActor;
class APG2BoxerMenu;
class APG2HUD;
class UPG2FighterProfile;
class UPG2PanelFighterCreatorBody;
class UPG2PanelFighterCreatorFace;
class UPG2PanelFighterCreatorSpecializationCategories;
enum class EFighterCreatorAttribute : uint8;
struct FFighterAppearance;

/** What a menu wants to see of the boxer. */
UENUM(BlueprintType)
enum class ECameraTarget : uint8
{
	ECT_Main,
	ECT_MainArea,
	ECT_ChooseFighter,
	ECT_MainCustomization,
	ECT_Customization,
	ECT_CustomizationFighterCreator,
	ECT_Face,
	ECT_Face_FC,
	ECT_Race,
	ECT_Body,
	ECT_ShopBody,
	ECT_Personals,
	ECT_LeftTatoo,
	ECT_RightTatoo,
	ECT_ShopRightTatoo,
	ECT_BackTatoo,
	ECT_ShopBackTatoo,
	ECT_ChestTatoo,
	ECT_ShopChestTatoo,
	ECT_LeftTatoo_FC,
	ECT_RightTatoo_FC,
	ECT_BackTatoo_FC,
	ECT_ChestTatoo_FC,
	ECT_PlayerVsPlayer,
	ECT_CustomizationSkins,
	ECT_CustomizationNewSkins,
	ECT_NewShopEquipAppearance,
	ECT_NewPlayerProfile,
	ECT_StarChampionship,
	ECT_Max
};

UENUM(BlueprintType)
enum class EMenuBoxerTransform : uint8
{
	EMBT_Main,
	EMBT_Shop,
	EMBT_NewProfile,
	EMBT_Max
};

USTRUCT(BlueprintType)
struct FCameraTargetMenuItem
{
	GENERATED_BODY()

	/** The camera goes where it is, and sees as much when it is a camera itself. */
	UPROPERTY()
	AActor* TargetActor = nullptr;
	/** On wide screens. */
	UPROPERTY()
	FVector Offset;
	/** On a screen that sees twice as much, and so on: it keeps the boxer at his place between the edges. */
	UPROPERTY()
	FVector Aside;
	UPROPERTY()
	ECameraTarget Type = ECameraTarget::ECT_Main;

	/** Where the actor was when the level began. */
	FVector CachedLocation;
};

USTRUCT(BlueprintType)
struct FBoxerMenuTransform
{
	GENERATED_BODY()

	UPROPERTY()
	AActor* TargetActor = nullptr;
	UPROPERTY()
	FVector Offset;
	UPROPERTY()
	EMenuBoxerTransform Type = EMenuBoxerTransform::EMBT_Main;
};

/** The scene behind the menus: where the boxer stands, from where he is seen, and how fingers change that. */
UCLASS()
class APG2SceneManager : public AActor
{
	GENERATED_BODY()

public:
	APG2SceneManager();

	// clang-format off
	/** Shares a second. */
	UPROPERTY(EditAnywhere) float CameraSpeed = 4.0f;
	UPROPERTY(EditAnywhere) float CameraZoomSpeed = 2.0f;
	UPROPERTY(EditAnywhere) float CameraVerticalMoveSpeed = 120.0f;
	UPROPERTY(EditAnywhere) float MinCameraDistanceToBoxer = 50.0f;
	/** Degrees for a whole gesture. */
	UPROPERTY(EditAnywhere) float BoxerRotationSpeed = 180.0f;
	UPROPERTY(EditAnywhere) float CameraMaxVerticalPosition = 115.0f;
	/** What lies this much further away than the boxer begins to blur. */
	UPROPERTY(EditAnywhere) float CameraDofFactor = 1.2f;
	UPROPERTY(EditAnywhere) TArray<FCameraTargetMenuItem> CameraTargets;
	UPROPERTY(EditAnywhere) TArray<FBoxerMenuTransform> BoxerTransforms;
	// clang-format on

	/** That of the menu that is open; null in other levels. */
	static APG2SceneManager* Get();

	UFUNCTION(BlueprintCallable)
	void SetBodies(APG2BoxerMenu* InBodyCaucasian);
	UFUNCTION(BlueprintCallable)
	void SetCamera(AActor* InCameraMenu);

	/** A target that the level doesn't have is the first one. */
	void ChangeCamera(ECameraTarget Target, bool bSmooth);
	/** From the front, however the player has turned him before. */
	void ShowBoxer(ECameraTarget Target);
	void SetInteractionEnabled(bool bZoom, bool bRotate);
	void PlaceBoxerForNewProfile();
	void RestoreBoxerPlacement();
	void ResetBoxerAndCamera();
	void SetBoxerVisible(bool bVisible);
	/** The fight begins: nothing may change any more, and the next menu starts anew. */
	static void ClearPreview();

	/** Shares of a gesture; 0 when it is over. */
	void OnMenuZoom(float ZoomValue);
	void OnMenuDrag(float DragX, float DragY);

	// What the fighter creator changes of the boxer's looks. Values go from 0 to 1.

	void SetAppearancePanels(UPG2PanelFighterCreatorFace* Face, UPG2PanelFighterCreatorBody* Body,
		UPG2PanelFighterCreatorSpecializationCategories* Specialization);
	/** A slider of the face was moved. */
	void SetFaceAttributeMorph(EFighterCreatorAttribute Attribute, float Value);
	/** 0 eyes, 1 mouth, 2 nose, 3 ears, 4 jaw, 5 head. */
	void RandomizeFaceCategory(int32 Category);
	/** 0 body, 1 face. */
	void RandomizeAppearance(int32 Kind);
	/** From 0 to 3; another one keeps the present one. */
	void SetRace(int32 Race);
	/** What every new boxer starts with, then what suits his origin. */
	void WearFirstItems(FFighterAppearance& Appearance) const;
	void SetSkinTone(float Value);
	void SetEyesColor(uint8 Value);
	/** Otherwise an existing fighter is being changed. */
	bool bCreatorMode = false;

	virtual void BeginPlay() override;
	virtual void Tick(float DeltaSeconds) override;

private:
	UPROPERTY()
	APG2BoxerMenu* MenuBoxer;
	UPROPERTY()
	ACameraActor* MenuCamera;

	UPROPERTY()
	UPG2PanelFighterCreatorFace* FacePanel;
	UPROPERTY()
	UPG2PanelFighterCreatorBody* BodyPanel;
	UPROPERTY()
	UPG2PanelFighterCreatorSpecializationCategories* SpecializationPanel;
	int32 CurrentRace = 0;

	bool bZoomAllowed = false;
	bool bRotateAllowed = false;
	FCameraTargetMenuItem CurrentCameraTarget;
	FTransform CameraTargetTransform;
	float CameraTargetFieldOfView = 48.0f;
	bool bCameraMoving = false;
	float CameraMoveTime = 0.0f;
	FVector CameraBaseLocation;
	float LastZoomValue = 0.0f;
	float LastDragX = 0.0f;
	float LastDragY = 0.0f;

	/** Null without a boxer. */
	UPG2FighterProfile* GetShownFighter() const;
	void WriteFaceSliders(int32 Category);
	void SelectTarget(ECameraTarget Target);
	FTransform GetTargetTransform() const;
	void UpdateTarget();
	void JumpToTarget();
	/** The camera would show him from within. */
	bool IsBoxerInTheWay() const;
	void FocusOnBoxer();
	const APG2HUD* GetMenuHUD() const;
	/** To what lies between the fingers. */
	void ZoomIn();
	FVector GetDirectionThrough(const FVector2D& ScreenPoint) const;
	void TurnBoxer(float Degrees);
	/** The next finger begins anew. */
	void ForgetGesture();
	void SetCameraHeight(FVector Location);
};
