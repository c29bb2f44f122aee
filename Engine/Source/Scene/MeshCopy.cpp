#include "Scene/MeshCopy.h"

#include "Platform/GraphicsCard.h"
#include "Scene/SceneAttributes.h"
#include "Scene/SceneShaders.h"

#include <epoxy/gl.h>

namespace
{
constexpr int32 PartSize = 3 * 512;

/** As the card reads it. */
struct FCardVertex
{
	FVector Position;
	/** With the openness as the fourth. */
	int16 Normal[4];
	int16 Way[4];
	/** Of the bones and the element. */
	uint8 Indices[4];
	/** Of the first two bones and the other element, and which one that is. */
	uint8 Shares[4];
};

int16 ToShort(float Value)
{
	return static_cast<int16>(FMath::RoundToInt(FMath::Clamp(Value, -1.0f, 1.0f) * 32767.0f));
}

uint8 ToByte(float Share)
{
	return static_cast<uint8>(FMath::RoundToInt(FMath::Clamp(Share, 0.0f, 1.0f) * 255.0f));
}

/** Ten bits with two free places after each. */
uint32 Spread(uint32 Bits)
{
	Bits = (Bits | Bits << 16) & 0x030000FF;
	Bits = (Bits | Bits << 8) & 0x0300F00F;
	Bits = (Bits | Bits << 4) & 0x030C30C3;
	return (Bits | Bits << 2) & 0x09249249;
}

/** Places that are near each other mostly get numbers that are. */
uint32 GetPlaceNumber(const FVector& Share)
{
	const auto ToBits = [](float Value) { return static_cast<uint32>(FMath::Clamp(Value, 0.0f, 1.0f) * 1023.0f); };
	return Spread(ToBits(Share.X)) | Spread(ToBits(Share.Y)) << 1 | Spread(ToBits(Share.Z)) << 2;
}

template <typename T>
uint32 Upload(uint32 Kind, const TArray<T>& Content)
{
	uint32 Buffer = 0;
	glGenBuffers(1, &Buffer);
	glBindBuffer(Kind, Buffer);
	const int64 Bytes = Content.Num() * static_cast<int64>(sizeof(T));
	glBufferData(Kind, Bytes, Content.GetData(), GL_STATIC_DRAW);
	FGraphicsCard::GetEffort().UploadedBytes += Bytes;
	return Buffer;
}

const void* At(size_t Offset)
{
	return reinterpret_cast<const void*>(Offset);
}
}

FMeshCopy::FMeshCopy(const FSceneMesh& InMesh) : Mesh(InMesh)
{
	glGenVertexArrays(1, &Layout);
	glBindVertexArray(Layout);
	TArray<int32> Triangles = SortTriangles();
	Whole = {0, Triangles.Num()};
	MeasureParts(Triangles);
	UploadVertices();
	AddPrints(Triangles);
	for (int32& Vertex : Triangles)
		Vertex = Order[Vertex];
	Upload(GL_ELEMENT_ARRAY_BUFFER, Triangles);
}

/** The card works out a vertex once for triangles that follow each other closely. */
TArray<int32> FMeshCopy::SortTriangles()
{
	FVector Low(MAX_FLT), High(-MAX_FLT);
	for (const FSceneVertex& Vertex : Mesh.Vertices)
	{
		const FVector& Place = Vertex.Position;
		Low = {FMath::Min(Low.X, Place.X), FMath::Min(Low.Y, Place.Y), FMath::Min(Low.Z, Place.Z)};
		High = {FMath::Max(High.X, Place.X), FMath::Max(High.Y, Place.Y), FMath::Max(High.Z, Place.Z)};
	}
	const float Extent = FMath::Max(FMath::Max3(High.X - Low.X, High.Y - Low.Y, High.Z - Low.Z), 1.0f);

	Centre = (Low + High) * 0.5f;
	Radius = FVector::Dist(Low, High) * 0.5f;

	struct FNumbered
	{
		uint32 Number;
		int32 First;
	};
	TArray<FNumbered> Sorted;
	for (int32 First = 0; First + 2 < Mesh.Triangles.Num(); First += 3)
	{
		const FVector& A = Mesh.Vertices[Mesh.Triangles[First]].Position;
		Sorted.Add({GetPlaceNumber((A - Low) / Extent), First});
	}
	Sorted.Sort([](const FNumbered& A, const FNumbered& B) { return A.Number < B.Number; });

	TArray<int32> Triangles;
	Triangles.Reserve(Sorted.Num() * 3);
	Order.Init(INDEX_NONE, Mesh.Vertices.Num());
	int32 Count = 0;
	for (const FNumbered& Triangle : Sorted)
	{
		for (int32 Corner = 0; Corner < 3; ++Corner)
		{
			const int32 Vertex = Mesh.Triangles[Triangle.First + Corner];
			Triangles.Add(Vertex);
			if (Order[Vertex] == INDEX_NONE)
				Order[Vertex] = Count++;
		}
	}
	for (int32& Place : Order)
		Place = Place == INDEX_NONE ? Count++ : Place;
	return Triangles;
}

void FMeshCopy::UploadVertices()
{
	TArray<FCardVertex> Vertices;
	Vertices.SetNum(Mesh.Vertices.Num());
	for (int32 Index = 0; Index < Vertices.Num(); ++Index)
	{
		const FSceneVertex& Source = Mesh.Vertices[Index];
		const auto GetElement = [](uint8 Element)
		{ return FMath::Min<uint8>(Element, SceneShaders::MostElements - 1); };
		Vertices[Order[Index]] = {Source.Position,
			{ToShort(Source.Normal.X), ToShort(Source.Normal.Y), ToShort(Source.Normal.Z), ToShort(Source.Openness)},
			{ToShort(Source.Way.X), ToShort(Source.Way.Y), ToShort(Source.Way.Z)},
			{Source.Bones[0], Source.Bones[1], Source.Bones[2], GetElement(Source.Element)},
			{ToByte(Source.Shares[0]), ToByte(Source.Shares[1]), ToByte(Source.OtherShare),
				GetElement(Source.OtherElement)}};
	}
	Upload(GL_ARRAY_BUFFER, Vertices);
	constexpr int Stride = sizeof(FCardVertex);
	glVertexAttribPointer(SA_Position, 3, GL_FLOAT, GL_FALSE, Stride, At(offsetof(FCardVertex, Position)));
	glVertexAttribPointer(SA_Normal, 4, GL_SHORT, GL_TRUE, Stride, At(offsetof(FCardVertex, Normal)));
	glVertexAttribPointer(SA_Way, 4, GL_SHORT, GL_TRUE, Stride, At(offsetof(FCardVertex, Way)));
	glVertexAttribIPointer(SA_Indices, 4, GL_UNSIGNED_BYTE, Stride, At(offsetof(FCardVertex, Indices)));
	glVertexAttribPointer(SA_Shares, 4, GL_UNSIGNED_BYTE, GL_TRUE, Stride, At(offsetof(FCardVertex, Shares)));
	for (const uint32 Attribute : {SA_Position, SA_Normal, SA_Way, SA_Indices, SA_Shares})
		glEnableVertexAttribArray(Attribute);
}

void FMeshCopy::MeasureParts(const TArray<int32>& Triangles)
{
	for (int32 First = 0; First < Triangles.Num(); First += PartSize)
	{
		FPart& Part = Parts.Add_GetRef({FVector(), 0.0f, First, FMath::Min(PartSize, Triangles.Num() - First)});
		for (int32 Corner = First; Corner < First + Part.Count; ++Corner)
			Part.Centre += Mesh.Vertices[Triangles[Corner]].Position / static_cast<float>(Part.Count);
		for (int32 Corner = First; Corner < First + Part.Count; ++Corner)
			Part.Radius =
				FMath::Max(Part.Radius, FVector::Dist(Part.Centre, Mesh.Vertices[Triangles[Corner]].Position));
	}
}

void FMeshCopy::AddPrints(TArray<int32>& Triangles)
{
	for (const FScenePrint& Print : Mesh.Prints)
	{
		TArray<FVector2D> Places;
		Places.SetNum(Mesh.Vertices.Num());
		for (int32 Corner = 0; Corner < Print.Corners.Num(); ++Corner)
			Places[Order[Print.Corners[Corner]]] = Print.Places[Corner];
		Prints.Add({Upload(GL_ARRAY_BUFFER, Places), {Triangles.Num(), Print.Corners.Num()}});
		Triangles.Append(Print.Corners);
	}
}

uint32 FMeshCopy::FindShape(const TArray<float>& Swelling)
{
	constexpr int32 MostShapes = 8;
	const int32 Known = Shapes.IndexOfByPredicate([&](const FShape& Shape) { return Shape.Swelling == Swelling; });
	if (Known != INDEX_NONE)
		return Shapes[Known].Buffer;
	if (Shapes.Num() == MostShapes)
	{
		glDeleteBuffers(1, &Shapes[0].Buffer);
		Shapes.RemoveAt(0);
	}
	TArray<float> Ordered;
	Ordered.SetNum(Swelling.Num());
	for (int32 Index = 0; Index < Swelling.Num(); ++Index)
		Ordered[Order[Index]] = Swelling[Index];
	return Shapes.Add_GetRef({Swelling, Upload(GL_ARRAY_BUFFER, Ordered)}).Buffer;
}

void FMeshCopy::Use(const TArray<float>& Swelling)
{
	glBindVertexArray(Layout);
	if (Swelling.IsEmpty())
	{
		glDisableVertexAttribArray(SA_Swelling);
		return glVertexAttrib1f(SA_Swelling, 0.0f);
	}
	glBindBuffer(GL_ARRAY_BUFFER, FindShape(Swelling));
	glVertexAttribPointer(SA_Swelling, 1, GL_FLOAT, GL_FALSE, 0, nullptr);
	glEnableVertexAttribArray(SA_Swelling);
}

void FMeshCopy::DrawTriangles(const FRange& Range)
{
	glDrawElements(GL_TRIANGLES, Range.Count, GL_UNSIGNED_INT, At(Range.First * sizeof(int32)));
	++FGraphicsCard::GetEffort().DrawCalls;
}

void FMeshCopy::DrawParts(TFunctionRef<bool(const FPart&)> IsSeen) const
{
	FRange Range{0, 0};
	for (const FPart& Part : Parts)
	{
		if (!IsSeen(Part))
			continue;
		// Neighbours are drawn together.
		if (Range.First + Range.Count != Part.First)
		{
			if (Range.Count > 0)
				DrawTriangles(Range);
			Range = {Part.First, 0};
		}
		Range.Count += Part.Count;
	}
	if (Range.Count > 0)
		DrawTriangles(Range);
}

void FMeshCopy::DrawPrint(int32 Print) const
{
	glBindBuffer(GL_ARRAY_BUFFER, Prints[Print].Places);
	glVertexAttribPointer(SA_Place, 2, GL_FLOAT, GL_FALSE, 0, nullptr);
	glEnableVertexAttribArray(SA_Place);
	DrawTriangles(Prints[Print].Triangles);
	glDisableVertexAttribArray(SA_Place);
}
