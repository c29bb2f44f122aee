#include "Animation/SkeletalMeshActor.h"
#include "Core/Forever.h"
#include "Object/AssetFiles.h"
#include "Platform/DrawTexture.h"
#include "Platform/GraphicsCard.h"
#include "Platform/Picture.h"
#include "Scene/CardAnswers.h"
#include "Scene/CardScenePainter.h"
#include "Scene/MeshFile.h"
#include "Scene/PaintingPace.h"
#include "Scene/PictureMood.h"
#include "Scene/SceneGathering.h"
#include "Scene/ProcessorScenePainter.h"
#include "Scene/SceneView.h"
#include "Scene/Sculptor.h"
#include "Scene/SolidsFile.h"
#include "Support/ErrorLog.h"
#include "Support/Test.h"

#include <filesystem>
#include <fstream>

namespace
{
class SceneTest : public testing::Test
{
protected:
	std::filesystem::path Folder = std::filesystem::path(testing::TempDir()) / ("Solids-" + std::to_string(getpid()));

	SceneTest()
	{
		std::filesystem::create_directories(Folder);
		FAssetFiles::Mount(Folder.c_str());
	}
	~SceneTest() override
	{
		FAssetFiles::Unmount(Folder.c_str());
		std::filesystem::remove_all(Folder);
	}

	FSceneMeshRef Read(const char* Name, const char* Text, const TMap<FName, FVector>& Bones = {})
	{
		FAssetFiles::Unmount(Folder.c_str());
		std::ofstream(Folder / (std::string(Name) + ".solids")) << Text;
		FAssetFiles::Mount(Folder.c_str());
		return FSolidsFile::Find(TEXT("solids"), FString(Name), Bones);
	}

	static bool Tells(const FErrorLog& Errors, const TCHAR* Text)
	{
		return Errors.ContainsByPredicate([Text](const FString& Line) { return Line.Contains(Text); });
	}

	/** The machine's graphics card, and the processor for machines without one. */
	static TArray<FScenePainter*> GetPainters()
	{
		FGraphicsCard::Open();
		// What the old ones made went with their cards.
		static auto& Cards = MakeForever<TArray<FCardScenePainter*>>();
		static int32 Generation = 0;
		if (std::exchange(Generation, FGraphicsCard::GetGeneration()) != FGraphicsCard::GetGeneration())
			Cards.Add(new FCardScenePainter);
		static auto& Processor = MakeForever<FProcessorScenePainter>();
		return {Cards.Last(), &Processor};
	}

	static FPicture Paint(
		FScenePainter& Painter, const FSceneFrame& Frame, const FPictureMood& Mood = {}, int32 Side = 100)
	{
		const FTextureRef Texture = FTextureResource::MakeTarget(TEXT("Scene"), {Side, Side});
		Texture->SetPainter([&](FDrawTexture& Target) { Painter.Draw(Frame, Target, Mood); });
		return FDrawTexture::TakePicture(*Texture);
	}

	/** Looks along the X axis from the origin. */
	static FSceneFrame Gather(
		const TArray<FSceneMeshRef>& Meshes, bool bShadow = false, const FTextureRef& Print = nullptr)
	{
		FSceneFrame Frame;
		Frame.View.FOV = 90.0f;
		Frame.FloorHeight = -50.0f;
		Frame.Background = FColor::Transparent;
		FSceneLight& Light = Frame.Lights.AddDefaulted_GetRef();
		Light.bSun = true;
		Light.bCastsShadow = bShadow;
		for (const FSceneMeshRef& Mesh : Meshes)
		{
			FSceneItem& Item = Frame.Items.AddDefaulted_GetRef();
			Item.Mesh = Mesh;
			Item.Bones.Init(FAffine(), Mesh->Bones.Num());
			for (const FSceneElement& Element : Mesh->Elements)
				Item.Colors.Add(Element.Color);
			Item.bCastsShadow = true;
			if (Print)
				Item.Prints.Add({0, Print, FLinearColor::Black});
		}
		return Frame;
	}
};

TEST_F(SceneTest, PicturesArePrintedOnTheSideThatLooksAtThem)
{
	const FSceneMeshRef Mesh =
		Read("Print", "facets 4\nbox - 50 0 0 size 5 40 40\nbox - 50 0 0 size 20 10 20 turn 0 90 0 print Tatoo Ink\n");
	ASSERT_EQ(Mesh->Prints.Num(), 1);
	// Opaque at its left.
	FPicture Half({8, 8});
	for (int32 Pixel = 0; Pixel < Half.Pixels.Num(); ++Pixel)
		Half.Pixels[Pixel].A = Pixel % 8 < 4 ? 255 : 0;
	for (FScenePainter* Painter : GetPainters())
	{
		const FPicture Seen = Paint(*Painter, Gather({Mesh}, false, FTextureResource::FromPicture(TEXT("Half"), Half)));
		EXPECT_LT(Seen.At(40, 50).G, 10);
		EXPECT_GT(Seen.At(60, 50).G, 50);
		// Beyond the picture.
		EXPECT_GT(Seen.At(20, 50).G, 50);
	}
	const FSceneMeshRef Other = Read("Other",
		"facets 4\nbox - 50 0 0 size 5 40 40\nbox - 50 0 0 size 20 10 20 turn 0 90 0 print Tatoo Ink right less Age\n");
	EXPECT_TRUE(Other->Prints[0].bFades);
	for (const FVector2D& Place : Other->Prints[0].Places)
		EXPECT_TRUE(Place.X >= 0.5f && Place.X <= 1.0f) << Place.X;
}

TEST_F(SceneTest, WhoHardlyMovesLooksTheSame)
{
	const FSceneMeshRef Mesh = Read("Still", "facets 4\nbox - 200 0 0 size 5 40 40\n");
	const FSceneFrame Before = Gather({Mesh});
	const auto LooksTheSame = [&](const FVector& Way, float Turn)
	{
		FSceneFrame Now = Before;
		Now.Items[0].Bones[0] = FAffine(FTransform(FRotator(0.0f, Turn, 0.0f), FVector(200.0f, 0.0f, 0.0f) + Way));
		FSceneFrame There = Before;
		There.Items[0].Bones[0] = FAffine(FTransform(FVector(200.0f, 0.0f, 0.0f)));
		// At this distance and width, a centimetre is nearly three pixels.
		return Now.LooksLike(There, 1000, 0.5f);
	};
	EXPECT_TRUE(LooksTheSame({0.0f, 0.1f, 0.0f}, 0.0f));
	EXPECT_FALSE(LooksTheSame({0.0f, 0.3f, 0.0f}, 0.0f));
	EXPECT_TRUE(LooksTheSame({}, 0.1f));
	EXPECT_FALSE(LooksTheSame({}, 1.0f));

	FSceneFrame Wet = Before;
	Wet.Items[0].Wetness = 0.5f;
	EXPECT_FALSE(Wet.LooksLike(Before, 1000, 0.5f));

	FSceneFrame Wall = Before;
	Wall.Items[0].bStill = true;
	FSceneFrame Turned = Wall;
	Turned.Items[0].Bones[0] = FAffine(FTransform(FRotator(0.0f, 0.1f, 0.0f)));
	EXPECT_TRUE(Wall.LooksLike(Wall, 1000, 0.5f));
	EXPECT_FALSE(Turned.LooksLike(Wall, 1000, 0.5f));
}

TEST_F(SceneTest, WideScreensSeeAsMuchOfTheHeight)
{
	const auto GetHalfHeight = [](const FIntPoint& Screen)
	{
		const float HalfWidth = FMath::Tan(FMath::DegreesToRadians(FSceneView::WidenFOV(60.0f, Screen) * 0.5f));
		return HalfWidth * static_cast<float>(Screen.Y) / static_cast<float>(Screen.X);
	};
	for (const FIntPoint& Screen : {FIntPoint(1920, 1080), FIntPoint(2400, 1080)})
		EXPECT_NEAR(GetHalfHeight(Screen), GetHalfHeight({1280, 960}), 0.001f);
	// A high one would lose what stands at its sides.
	EXPECT_NEAR(FSceneView::WidenFOV(60.0f, {1080, 1920}), 60.0f, 0.01f);
}

/** Each edge belongs to two triangles that go along it in opposite directions. */
static int32 CountOpenEdges(const FSceneMesh& Mesh)
{
	// Several vertices may share a place.
	std::map<std::tuple<float, float, float>, int32> Places;
	TMap<FIntPoint, int32> Edges;
	const auto GetPlace = [&](int32 Corner)
	{
		const FVector& Position = Mesh.Vertices[Mesh.Triangles[Corner]].Position;
		return Places.emplace(std::tuple(Position.X, Position.Y, Position.Z), static_cast<int32>(Places.size()))
			.first->second;
	};
	for (int32 Corner = 0; Corner < Mesh.Triangles.Num(); ++Corner)
		++Edges.FindOrAdd({GetPlace(Corner), GetPlace(Corner % 3 == 2 ? Corner - 2 : Corner + 1)});
	int32 Open = 0;
	for (const auto& Edge : Edges)
		Open += Edges.FindRef(FIntPoint(Edge.Key.Y, Edge.Key.X)) != Edge.Value;
	return Open;
}

TEST_F(SceneTest, SkinsAreClosed)
{
	const FSceneMeshRef Mesh = Read(
		"Skin", "skin 1\nball - 0 0 0 size 10\nlimb - 0 0 0 size 5 3 to - 20 0 0 blend 4\nball - 0 9 0 size 4 carve\n");
	ASSERT_GT(Mesh->Triangles.Num(), 1000);
	EXPECT_EQ(CountOpenEdges(*Mesh), 0);
}

TEST_F(SceneTest, DyesEndInCleanLines)
{
	const FSceneMeshRef Mesh = Read("Dyed",
		"element 2 color 00FF00\nskin 1\nball - 0 0 0 size 10\nbox - 12.4 0 0 size 10 20 20 dye element 2\n"
		"ball - 0 10 0 size 4 dye element 0\n");
	EXPECT_EQ(CountOpenEdges(*Mesh), 0);
	constexpr float Border = 2.4f, Tolerance = 0.1f;
	for (int32 Corner = 0; Corner < Mesh->Triangles.Num(); ++Corner)
	{
		const FSceneVertex& Vertex = Mesh->Vertices[Mesh->Triangles[Corner]];
		EXPECT_EQ(Vertex.OtherShare, 0.0f);
		EXPECT_EQ(Vertex.Element, Mesh->Vertices[Mesh->Triangles[Corner / 3 * 3]].Element);
		if (Vertex.Position.Y < 0.0f)
			EXPECT_GT((Vertex.Position.X - Border) * (Vertex.Element == 2 ? 1.0f : -1.0f), -Tolerance);
	}
}

TEST_F(SceneTest, AMeshCanBeginWithAnother)
{
	const int32 Count = Read("Base", "skin 1\nball - 0 0 0 size 5\n")->Vertices.Num();
	const FSceneMeshRef Mesh = Read("More",
		"from Base\nelement 2 color 00FF00\nbox - 5 0 0 size 5 9 9 dye element 2\nfacets 9\nbox - 20 0 0 size 1\n");
	ASSERT_GT(Mesh->Vertices.Num(), Count);
	for (int32 Index = 0; Index < Count; ++Index)
	{
		const FSceneVertex& Vertex = Mesh->Vertices[Index];
		EXPECT_EQ(Vertex.Element == 2, Vertex.Position.X > 0.0f) << Vertex.Position.X;
	}

	const FErrorLog Errors;
	Read("Self", "from Self\n");
	EXPECT_TRUE(Tells(Errors, TEXT("to begin with")));
}

TEST_F(SceneTest, JointsBelongToBothBones)
{
	const FSceneMeshRef Mesh = Read("Arm", "skin 1\nlimb Upper size 4 to Lower\nlimb Lower size 4 to Lower 20 0 0\n",
		{{TEXT("Upper"), FVector()}, {TEXT("Lower"), FVector(20, 0, 0)}});
	for (const FSceneVertex& Vertex : Mesh->Vertices)
	{
		float Sum = 0.0f, Lower = 0.0f;
		for (int32 Slot = 0; Slot < FSceneVertex::MaxBones; ++Slot)
		{
			Sum += Vertex.Shares[Slot];
			Lower += Mesh->Bones[Vertex.Bones[Slot]] == FName(TEXT("Lower")) ? Vertex.Shares[Slot] : 0.0f;
		}
		// Whatever is left out would pull the vertex towards the origin.
		ASSERT_NEAR(Sum, 1.0f, 0.001f);
		if (Vertex.Position.X < 5.0f)
			ASSERT_LT(Lower, 0.05f);
		if (FMath::Abs(Vertex.Position.X - 20.0f) < 0.5f)
			ASSERT_NEAR(Lower, 0.5f, 0.2f);
	}
}

TEST_F(SceneTest, SharpBendsKeepTheirCorner)
{
	const FSceneMeshRef Mesh =
		Read("Elbow", "joint Upper Lower\nskin 1\nlimb Upper size 4 to Lower\nlimb Lower size 4 to Lower 20 0 0\n",
			{{TEXT("Upper"), FVector()}, {TEXT("Lower"), FVector(20, 0, 0)}});
	USkeletalMesh* Skeleton = NewObject<USkeletalMesh>();
	Skeleton->Bones = {{TEXT("Upper")}, {TEXT("Lower"), TEXT("Upper"), FVector(20, 0, 0)}};
	FSceneItem Item;
	Item.Mesh = Mesh;
	Item.Bones.Init(FAffine(), Mesh->Bones.Num());
	// The lower half comes back above the upper one, so that the corner is at the end.
	const FQuat Bend(FVector::RightVector, FMath::DegreesToRadians(-150.0f));
	PoseItem(Item, *Skeleton, {FTransform(), FTransform(Bend, FVector(20, 0, 0))}, FTransform());
	float Furthest = 0.0f;
	for (const FSceneVertex& Vertex : Mesh->Vertices)
	{
		FVector Place;
		for (int32 Slot = 0; Slot < FSceneVertex::MaxBones && Vertex.Shares[Slot] > 0.0f; ++Slot)
			Place += Item.Bones[Vertex.Bones[Slot]].TransformPosition(Vertex.Position) * Vertex.Shares[Slot];
		Furthest = FMath::Max(Furthest, Place.X);
	}
	EXPECT_GT(Furthest, 23.0f);
}

TEST_F(SceneTest, NearThingsHideFarOnes)
{
	const FSceneMeshRef Far = Read("Far", "element 0 color FF0000\nfacets 500\nbox - 200 0 0 size 10 100 100\n");
	const FSceneMeshRef Near = Read("Near", "element 0 color 0000FF\nfacets 10\nball - 100 0 0 size 20\n");
	for (FScenePainter* Painter : GetPainters())
	{
		for (const TArray<FSceneMeshRef>& Order : {TArray<FSceneMeshRef>{Far, Near}, TArray<FSceneMeshRef>{Near, Far}})
		{
			const FPicture Picture = Paint(*Painter, Gather(Order));
			EXPECT_GT(Picture.At(50, 50).B, Picture.At(50, 50).R);
			EXPECT_GT(Picture.At(30, 50).R, Picture.At(30, 50).B);
			EXPECT_EQ(Picture.At(2, 2), FColor::Transparent);
		}
	}
}

TEST_F(SceneTest, FloorsReachBehindTheCameraAndTakeShadows)
{
	const FSceneMeshRef Floor = Read("Floor", "element 0 color 808080\nfacets 2000\nbox - 0 0 -60 size 900 900 10\n");
	const FSceneMeshRef Ball = Read("Ball", "facets 5\nball - 100 0 20 size 15\n");
	for (FScenePainter* Painter : GetPainters())
	{
		const FPicture Empty = Paint(*Painter, Gather({Floor}));
		EXPECT_EQ(Empty.At(50, 99).A, 255);
		EXPECT_EQ(Empty.At(50, 20).A, 0);
		// Half a metre down at a distance of one: halfway between the middle and the lower edge.
		EXPECT_LT(Paint(*Painter, Gather({Floor, Ball}, true)).At(50, 75).G,
			Paint(*Painter, Gather({Floor, Ball}, false)).At(50, 75).G);
	}
}

TEST_F(SceneTest, ShadowsAreTheLighterTheMoreOtherLampsThereAre)
{
	const FSceneMeshRef Floor = Read("Floor", "element 0 color 808080\nfacets 2000\nbox - 0 0 -60 size 900 900 10\n");
	const FSceneMeshRef Ball = Read("Ball", "facets 5\nball - 100 0 20 size 15\n");
	FSceneFrame Frame = Gather({Floor, Ball}, true);
	Frame.Items[0].bStill = true;
	int32 Darker = 0;
	for (int32 Others = 0; Others < 3; ++Others)
	{
		TArray<int32> Shades;
		for (FScenePainter* Painter : GetPainters())
			Shades.Add(Paint(*Painter, Frame).At(50, 75).G);
		EXPECT_NEAR(Shades[0], Shades[1], 8) << Others;
		EXPECT_GT(Shades[1], Darker + 10) << Others;
		Darker = Shades[1];
		Frame.Lights.Add({.Color = FLinearColor(0.4f, 0.4f, 0.4f), .bSun = true});
	}
}

TEST_F(SceneTest, WhatStandsStillIsSeenAnewOnceAnythingAboutItChanges)
{
	const FSceneMeshRef Floor = Read("Still", "facets 4\nbox - 0 0 -60 size 300 300 10\nbox - 90 20 0 size 10 40 40\n");
	const FSceneMeshRef Ball = Read("Moving", "facets 4\nbox - 60 0 0 size 10 10 10\n");
	FSceneFrame Frame = Gather({Ball, Floor, Ball}, true);
	Frame.Items[2].Bones[0] = FAffine(FTransform(FVector(0, -30, 20)));
	FSceneItem& Still = Frame.Items[1];
	Still.bStill = true;
	const TFunction<void()> Changes[] = {[] {}, [&] { Frame.Items[0].Bones[0].Rows[1].X = 0.3f; },
		[&] { Frame.Items[2].Bones[0] = FAffine(FTransform(FVector(0, -20, -15))); },
		[&] { Frame.View.Rotation.Yaw = 20.0f; }, [&] { Still.Bones[0] = FAffine(FTransform(FVector(0, 15, 0))); },
		[&] { Still.Colors[0] = FLinearColor::Red; }, [&] { Frame.Lights[0].Color = FLinearColor::Blue; },
		[&] { Frame.Items.RemoveAt(0); }};
	Frame.Background = FColor::Blue;
	FGraphicsCard::Want(EPainter::Processor);
	FGraphicsCard::Open();
	FDrawTexture Target({100, 100});
	FProcessorScenePainter Painter;
	for (const TFunction<void()>& Change : Changes)
	{
		// What stands for a while is kept as a picture, and stays in the texture.
		for (int32 Picture = 0; Picture < 12; ++Picture)
			Painter.Draw(Frame, Target, {}, 0);
		Change();
		Painter.Draw(Frame, Target, {}, 0);
		EXPECT_EQ(Target.GetPixels().Pixels, FProcessorScenePainter().Draw(Frame, {100, 100}).Pixels)
			<< &Change - Changes;
	}
	FGraphicsCard::Want(EPainter::Best);
}

TEST_F(SceneTest, QuicklySmoothedEdgesFollowWhatMovesInFrontOfThem)
{
	const FSceneMeshRef Wall = Read("Still", "facets 4\nbox - 90 0 -50 size 5 200 45\n");
	const FSceneMeshRef Ball = Read("Moving", "facets 4\nbox - 60 0 -3 size 5 5 5\n");
	FSceneFrame Frame = Gather({Ball, Wall});
	Frame.Background = FColor::Blue;
	Frame.View.Rotation.Roll = 3.0f;
	Frame.Items[0].Colors[0] = FLinearColor::Black;
	Frame.Items[1].bStill = true;
	FGraphicsCard::Want(EPainter::Processor);
	FGraphicsCard::Open();
	FDrawTexture Target({100, 100}), Anew({100, 100});
	FProcessorScenePainter Painter;
	for (int32 Picture = 0; Picture < 30; ++Picture)
	{
		Frame.Items[0].Bones[0] = FAffine(FTransform(FVector(0, Picture, 0)));
		Painter.Draw(Frame, Target, {}, 1);
		FProcessorScenePainter().Draw(Frame, Anew, {}, 1);
		ASSERT_EQ(Target.GetPixels().Pixels, Anew.GetPixels().Pixels) << Picture;
	}
	FGraphicsCard::Want(EPainter::Best);
}

TEST_F(SceneTest, BothPaintersShowTheSame)
{
	const FSceneMeshRef Wall = Read("Wall", "element 0 color C06040\nfacets 20\nbox - 150 0 0 size 10 80 80\n");
	const FSceneMeshRef Ball = Read("Globe", "element 0 color 4060C0 shine 0.3\nskin 1\nball - 80 10 0 size 20\n");
	FSceneFrame Frame = Gather({Wall, Ball});
	FSceneLight& Lamp = Frame.Lights.AddDefaulted_GetRef();
	Lamp.Direction = FVector::ForwardVector;
	Lamp.InnerCone = 0.8f;
	Lamp.OuterCone = 0.5f;
	const FPictureMood Mood{.Desaturation = 0.5f, .Darkening = 0.3f, .DarkeningThreshold = 0.4f};
	const TArray<FScenePainter*> Painters = GetPainters();
	const FPicture Card = Paint(*Painters[0], Frame, Mood), Processor = Paint(*Painters[1], Frame, Mood);
	for (const FIntPoint& Place : {FIntPoint(30, 50), FIntPoint(40, 30), FIntPoint(56, 50), FIntPoint(60, 42)})
	{
		const FColor &A = Card.At(Place.X, Place.Y), &B = Processor.At(Place.X, Place.Y);
		EXPECT_GT(A.R, 20);
		for (uint8 FColor::*Channel : {&FColor::R, &FColor::G, &FColor::B})
			EXPECT_NEAR(A.*Channel, B.*Channel, 8) << Place.X << " " << Place.Y;
	}
}

TEST_F(SceneTest, WhatLiesBehindTheFocusBlurs)
{
	// Their left edges are at the same place on the screen.
	const FSceneMeshRef Near = Read("Sharp", "element 0 color FFFFFF\nfacets 900\nbox - 100 0 30 size 1 40 20\n");
	const FSceneMeshRef Far = Read("Soft", "element 0 color FFFFFF\nfacets 900\nbox - 400 0 -120 size 4 160 80\n");
	FSceneFrame Frame = Gather({Near, Far});
	Frame.Background = FColor::Black;
	const auto CountBetween = [&](int32 Row, float Blur)
	{
		const FPictureMood Mood{.Blur = Blur, .SharpDistance = 150.0f};
		const FPicture Picture = Paint(*GetPainters()[0], Frame, Mood, 600);
		int32 Count = 0;
		for (int32 X = 0; X < 300; ++X)
			Count += Picture.At(X, Row).G > 20 && Picture.At(X, Row).G < Picture.At(300, Row).G - 20;
		return Count;
	};
	EXPECT_LE(CountBetween(210, 1.0f), 1);
	EXPECT_GT(CountBetween(390, 1.0f), CountBetween(390, 0.0f) + 3);
}

TEST(GraphicsCard, LeavesItToTheProcessorWhereThereIsNone)
{
	using enum EPainter;
	struct
	{
		const TCHAR* Name;
		EPainter Wanted;
		bool bWorthIt;
	} const Cases[] = {
		{TEXT("AMD Radeon RX 580 Series (polaris10, LLVM 15.0.6, DRM 3.49)"), Best, true},
		{TEXT("NVIDIA GeForce GTX 1050/PCIe/SSE2"), Best, true},
		{TEXT("llvmpipe (LLVM 15.0.6, 256 bits)"), Best, false},
		{TEXT("zink (llvmpipe (LLVM 15.0.6, 256 bits))"), Best, false},
		{TEXT("softpipe"), Best, false},
		{TEXT("softpipe"), Card, true},
	};
	for (const auto& Case : Cases)
		EXPECT_EQ(FGraphicsCard::IsWorthIt(Case.Wanted, Case.Name), Case.bWorthIt) << FString(Case.Name).ToUtf8();
}

TEST(CardAnswers, AreNotTakenOnTrust)
{
	const FCardAnswers Least{.BlockStep = 256, .LargestBlock = 16 << 10, .LargestTexture = 4096, .MostLayers = 256};
	const auto With = [&](auto FCardAnswers::*Answer, auto Value)
	{
		FCardAnswers Answers = Least;
		Answers.*Answer = Value;
		return Answers;
	};
	struct
	{
		const char* Card;
		FCardAnswers Answers;
		bool bCanDraw;
	} const Cases[] = {
		{"the least that is allowed", Least, true},
		{"blocks at every fourth byte", With(&FCardAnswers::BlockStep, 4), true},
		{"blocks too far apart", With(&FCardAnswers::BlockStep, 1024), false},
		{"small blocks", With(&FCardAnswers::LargestBlock, 8 << 10), false},
		{"small textures", With(&FCardAnswers::LargestTexture, 1024), false},
		{"a single layer", With(&FCardAnswers::MostLayers, 1), false},
		{"no answers", {}, false},
		{"a wrong picture", With(&FCardAnswers::Fault, FString(TEXT("wrong"))), false},
	};
	for (const auto& Case : Cases)
		EXPECT_EQ(Case.Answers.FindObstacle().IsEmpty(), Case.bCanDraw) << Case.Card;
}

TEST(EdgeSmoother, BlendsStepsAndLeavesTheRest)
{
	// White above black, with a step of one pixel in the middle.
	const FIntPoint Size(32, 8);
	TArray<uint32> Colors;
	for (int32 Pixel = 0; Pixel < Size.X * Size.Y; ++Pixel)
		Colors.Add(Pixel / Size.X < (Pixel % Size.X < 16 ? 4 : 5) ? 0xFFFFFFFF : 0xFF000000);
	FEdgeSmoother Smoother;
	Smoother.Reset(Size);
	for (int32 Row = 0; Row < Size.Y; ++Row)
		Smoother.MeasureRow(Row, Colors.GetData() + Row * Size.X);
	FColor Out[32];
	Smoother.SmoothRow(4, 0, Size.X, Colors.GetData(), Size.X, Out);
	EXPECT_EQ(Out[2], FColor::Black);
	EXPECT_LT(Out[10].G, Out[15].G);
	EXPECT_NEAR(Out[15].G, 120, 12);
	EXPECT_NEAR(Out[16].G, 255 - Out[15].G, 12);
	EXPECT_EQ(Out[29], FColor::White);
}

TEST(PaintingPace, GivesWayAndComesBack)
{
	FPaintingPace Pace(2);
	const auto Paint = [&Pace](float Seconds, int32 Pictures)
	{
		for (int32 Picture = 0; Picture < Pictures; ++Picture)
			Pace.Add(Seconds);
		return Pace.GetEconomy();
	};
	// A level that is just being loaded.
	EXPECT_EQ(Paint(0.2f, 1), 0);
	EXPECT_EQ(Paint(0.010f, 1000), 0);
	EXPECT_EQ(Paint(0.03f, 1000), 2);
	EXPECT_EQ(Paint(0.002f, 100), 2);
	EXPECT_EQ(Paint(0.002f, 10000), 0);
}

TEST_F(SceneTest, HairHasStrandsWhereOneCanSeeThem)
{
	// The upper half is hair, which goes on just below the skin of the lower half.
	const auto Measure = [this](FScenePainter& Painter, const char* Name, const char* Hair)
	{
		const FSceneMeshRef Mesh = Read(Name,
			(std::string("element 0 color 806040\nelement 1 color 806040 ") + Hair
				+ "\nfacets 500\nbox - 100.05 0 0 size 10 100 100 element 1\nbox - 100 0 -50 size 10 100 50\n")
				.c_str());
		const FPicture Picture = Paint(Painter, Gather({Mesh}));
		const auto GetContrast = [&Picture](int32 Row)
		{
			int32 Darkest = 255, Brightest = 0;
			for (int32 Column = 20; Column < 80; ++Column)
			{
				Darkest = FMath::Min<int32>(Darkest, Picture.At(Column, Row).R);
				Brightest = FMath::Max<int32>(Brightest, Picture.At(Column, Row).R);
			}
			return Brightest - Darkest;
		};
		EXPECT_LT(GetContrast(80), 20) << Hair;
		return GetContrast(20);
	};
	for (FScenePainter* Painter : GetPainters())
	{
		EXPECT_GT(Measure(*Painter, "Curls", "curls 8"), 12);
		EXPECT_GT(Measure(*Painter, "Strands", "strands 1"), 30);
		EXPECT_LT(Measure(*Painter, "Thin", "curls 0.2"), 8);
	}
}

TEST_F(SceneTest, MorphsMoveTheSkinInsideThem)
{
	const FSceneMeshRef Mesh = Read("Belly", "skin 1\nball - 0 0 0 size 10\nball - 10 0 0 size 6 swell 3 Big BELLY\n");
	ASSERT_EQ(Mesh->Morphs.Num(), 1);
	EXPECT_EQ(Mesh->Morphs[0].Name, FName(TEXT("Big BELLY")));
	EXPECT_GT(Mesh->Morphs[0].Vertices.Num(), 10);
	float Most = 0.0f;
	for (int32 Index = 0; Index < Mesh->Morphs[0].Vertices.Num(); ++Index)
	{
		EXPECT_GT(Mesh->Vertices[Mesh->Morphs[0].Vertices[Index]].Position.X, 3.0f);
		Most = FMath::Max(Most, Mesh->Morphs[0].Distances[Index]);
	}
	EXPECT_NEAR(Most, 3.0f, 0.3f);
}

TEST_F(SceneTest, TheSidesOfACreaseSwellWithoutComingThroughEachOther)
{
	const FSceneMeshRef Mesh = Read("Chest",
		"skin 1\nball - -4 0 0 size 8 blend 0.5\nball - 4 0 0 size 8 blend 0.5\nball - 0 0 0 size 40 swell 4 CHEST\n");
	ASSERT_EQ(Mesh->Morphs.Num(), 1);
	float Deepest = 0.0f;
	for (int32 Vertex = 0; Vertex < Mesh->Vertices.Num(); ++Vertex)
	{
		const float Side = Mesh->Vertices[Vertex].Position.X;
		const float Swollen = Side + Mesh->Vertices[Vertex].Way.X * Mesh->Morphs[0].GetDistance(Vertex);
		Deepest = FMath::Max(Deepest, Side < 0.0f ? Swollen : -Swollen);
	}
	EXPECT_LT(Deepest, 0.4f);
}

TEST_F(SceneTest, MorphsCarryWhatLiesOnTheSkinAsItIs)
{
	const std::string Skin = "skin 1\nball - 0 0 0 size 10\nball - 0 10 0 size 20 swell 2 BELLY\n";
	Read("Skin", Skin.c_str());
	const std::pair<const char*, std::string> Things[] = {
		{"Button", Skin + "facets 0.5\nball - 0 10 0 size 1\n"}, {"Lock", "skin 0.3\nball - 0 10 0 size 1\non Skin\n"}};
	for (const auto& [Name, Text] : Things)
	{
		const FSceneMeshRef Mesh = Read(Name, Text.c_str());
		ASSERT_EQ(Mesh->Morphs.Num(), 1);
		// Its back follows its front, and so does its rim.
		for (const FVector& Side : {FVector(0.0f, 1.0f, 0.0f), FVector(0.0f, -1.0f, 0.0f), FVector(0.0f, 0.0f, 1.0f)})
		{
			float Way = 0.0f;
			for (int32 Index = 0; Index < Mesh->Vertices.Num(); ++Index)
			{
				const FSceneVertex& Vertex = Mesh->Vertices[Index];
				if ((Vertex.Normal | Side) > 0.9f && Vertex.Position.Y > 8.5f)
					Way = FMath::Max(Way, Vertex.Way.Y * Mesh->Morphs[0].GetDistance(Index));
			}
			EXPECT_NEAR(Way, 2.0f, 0.3f) << Name;
		}
	}
}

TEST_F(SceneTest, WhatIsAddedToAMeshLiesOnItsSkinWhateverItsSize)
{
	Read("Band", "skin 1\nball - 0 0 0 size 10 10 4\nball - 0 0 0 size 20 swell 4 BELLY\n");
	const FSceneMeshRef Mesh =
		Read("Belt", "from Band\nelement 1 color FFD040\nfacets 1\nball - 0 10 0 size 2 1 2 element 1\n");
	ASSERT_EQ(Mesh->Morphs.Num(), 1);
	for (const float Weight : {-1.0f, 1.0f})
	{
		float Skin = 0.0f, Low = MAX_FLT, High = 0.0f;
		for (int32 Index = 0; Index < Mesh->Vertices.Num(); ++Index)
		{
			const FSceneVertex& Vertex = Mesh->Vertices[Index];
			const float Place = Vertex.Position.Y + Vertex.Way.Y * Mesh->Morphs[0].GetDistance(Index) * Weight;
			if (Vertex.Element == 0)
				Skin = FMath::Max(Skin, Place);
			else
			{
				Low = FMath::Min(Low, Place);
				High = FMath::Max(High, Place);
			}
		}
		EXPECT_LT(Low, Skin) << Weight;
		EXPECT_NEAR(High, Skin + 1.0f, 0.5f) << Weight;
	}
}

TEST_F(SceneTest, ABuckleKeepsItsShapeWhereTheSkinSwellsUnevenly)
{
	Read("Uneven", "skin 1\nball - 0 0 0 size 10\nball - 0 6 10 size 9 swell 4 BELLY\n");
	const FSceneMeshRef Mesh =
		Read("Buckled", "from Uneven\nelement 1 color FFD040\nfacets 1\nball - 0 9 4 size 4 1 3 element 1\n");
	TArray<float> Ways;
	for (int32 Index = 0; Index < Mesh->Vertices.Num(); ++Index)
	{
		if (Mesh->Vertices[Index].Element == 1)
			Ways.Add(Mesh->Morphs[0].GetDistance(Index));
	}
	ASSERT_GT(Ways.Num(), 10);
	Ways.Sort();
	EXPECT_GT(Ways[0], 0.5f);
	EXPECT_NEAR(Ways[0], Ways.Last(), 0.01f);
}

TEST_F(SceneTest, AnOpenCoatStaysOpenOverABelly)
{
	Read("Man", "skin 1\nball - 0 0 0 size 10\nball - 0 0 0 size 20 swell 4 BELLY\n");
	const FSceneMeshRef Mesh = Read("Coat", "skin 1\nball - 0 0 0 size 12\nbox - 0 12 0 size 3 9 30 carve\non Man\n");
	ASSERT_EQ(Mesh->Morphs.Num(), 1);
	int32 Edges = 0;
	for (int32 Vertex = 0; Vertex < Mesh->Vertices.Num(); ++Vertex)
	{
		const FSceneVertex& Corner = Mesh->Vertices[Vertex];
		if (Corner.Position.Y < 5.0f || FMath::Abs(Corner.Normal.X) < 0.95f)
			continue;
		++Edges;
		EXPECT_GT(Corner.Way.X * Corner.Position.X, 0.0f);
	}
	EXPECT_GT(Edges, 20);
	EXPECT_GT(Mesh->Morphs[0].Vertices.Num(), Mesh->Vertices.Num() / 2);
}

TEST_F(SceneTest, SkinSwellsWhereItWasDyedLater)
{
	Read("Cheeks", "skin 1\nball - 0 0 0 size 10\nball - 8 0 0 size 6 swell 3 WIDE both\n");
	const FSceneMeshRef Mesh =
		Read("Painted", "from Cheeks\nelement 1 color FF0000\nfacets 1\nbox - 0 0 0 size 20 2 20 dye element 1\n");
	ASSERT_EQ(Mesh->Morphs.Num(), 1);
	int32 Swelling = 0, Left = 0;
	for (int32 Vertex = 0; Vertex < Mesh->Vertices.Num(); ++Vertex)
	{
		if (FMath::Abs(Mesh->Vertices[Vertex].Position.X) > 8.5f)
			++(Mesh->Morphs[0].Vertices.Contains(Vertex) ? Swelling : Left);
	}
	EXPECT_GT(Swelling, 50);
	EXPECT_EQ(Left, 0);
}

TEST_F(SceneTest, MeshesAreMadeOnceForEachDescription)
{
	const FString Name = TEXT("Made");
	const FSceneMeshRef Mesh = Read("Made", "element 0 color C06040 strands 0.4\nskin 2\nball - 0 0 0 size 9\n");
	const uint32 Source = FSolidsFile::GetSource(TEXT("solids"), Name, {});
	ASSERT_TRUE(FMeshFile::Save(Folder.c_str(), TEXT("solids"), Name, Source, *Mesh));
	// What lies beside it is found from now on.
	Read("Made", "facets 5\nball - 0 0 0 size 9\n");
	const FSceneMeshRef Loaded = FMeshFile::Load(TEXT("solids"), Name, Source);
	ASSERT_TRUE(Loaded);
	EXPECT_TRUE(Loaded->Triangles == Mesh->Triangles);
	EXPECT_EQ(Loaded->Vertices.Last().Position, Mesh->Vertices.Last().Position);
	EXPECT_EQ(Loaded->Elements[0].Strands, 0.4f);
	EXPECT_FALSE(FMeshFile::Load(TEXT("solids"), Name, FSolidsFile::GetSource(TEXT("solids"), Name, {})));
}

TEST_F(SceneTest, MoodsTakeColorsAndLight)
{
	const auto Change = [](const FPictureMood& Mood, const FColor& Color)
	{
		FPicture Picture({1, 1}, Color);
		Mood.ApplyTo(Picture, {{}, Picture.Size});
		return Picture.At(0, 0);
	};
	const FColor Gray = Change({.Desaturation = 1.0f}, FColor(200, 40, 40));
	EXPECT_EQ(Gray.R, Gray.B);
	EXPECT_EQ(Change({.Darkening = 0.5f, .DarkeningThreshold = 0.5f}, FColor(100, 100, 100)).G, 50);
	EXPECT_EQ(Change({.Darkening = 0.5f, .DarkeningThreshold = 0.3f}, FColor(100, 100, 100)), FColor(100, 100, 100));
}

TEST_F(SceneTest, SaysWhatIsWrongInAFile)
{
	const FErrorLog Errors;
	EXPECT_TRUE(Read("Wrong", "ball Nobody size 3\nball - 0 0 0 sice 3\ncube - 0 0 0\n"));
	EXPECT_TRUE(Tells(Errors, TEXT("Wrong.solids:1: the mesh has no bone \"Nobody\"")));
	EXPECT_TRUE(Tells(Errors, TEXT("Wrong.solids:2: a solid has no \"sice\"")));
	EXPECT_TRUE(Tells(Errors, TEXT("Wrong.solids:3: \"cube\" is no word for a line")));
	EXPECT_FALSE(FSolidsFile::Find(TEXT("solids"), TEXT("Missing"), {}));
}
}
