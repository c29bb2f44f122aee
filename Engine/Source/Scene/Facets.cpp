#include "Scene/Facets.h"

namespace
{
constexpr int32 LimbColumns = 10;
}

void FFacets::Add(const FSolid& Solid)
{
	if (Solid.Kind == FSolid::EKind::Box)
		AddBox(Solid);
	else if (Solid.Kind == FSolid::EKind::Ball)
		AddBall(Solid);
	else
		AddLimb(Solid);
}

void FFacets::AddBox(const FSolid& Solid)
{
	const FVector Axes[] = {Solid.Turn.RotateVector(FVector::ForwardVector),
		Solid.Turn.RotateVector(FVector::RightVector), Solid.Turn.RotateVector(FVector::UpVector)};
	const float Sizes[] = {Solid.Size.X, Solid.Size.Y, Solid.Size.Z};
	for (int32 Side = 0; Side < 6; ++Side)
	{
		const int32 Axis = Side % 3, AxisU = (Axis + 1) % 3, AxisV = (Axis + 2) % 3;
		const float Direction = Side < 3 ? 1.0f : -1.0f;
		const FVector Normal = Axes[Axis] * Direction;
		// The second axis turns with the side, so that all sides face outwards.
		const FVector U = Axes[AxisU] * Sizes[AxisU], V = Axes[AxisV] * (Sizes[AxisV] * Direction);
		const int32 Columns = FMath::Max(FMath::CeilToInt(Sizes[AxisU] * 2.0f / Spacing), 1);
		const int32 Rows = FMath::Max(FMath::CeilToInt(Sizes[AxisV] * 2.0f / Spacing), 1);

		const int32 First = Mesh.Vertices.Num();
		for (int32 Row = 0; Row <= Rows; ++Row)
		{
			for (int32 Column = 0; Column <= Columns; ++Column)
			{
				const FVector Offset = U * (2.0f * Column / Columns - 1.0f) + V * (2.0f * Row / Rows - 1.0f);
				AddVertex(Solid, Solid.From + Normal * Sizes[Axis] + Offset, Normal);
			}
		}
		Connect(Solid, First, Columns, Rows);
	}
}

void FFacets::AddBall(const FSolid& Solid)
{
	const float Girth = 2.0f * PI * FMath::Max(Solid.Size.X, Solid.Size.Y);
	const int32 BallColumns = FMath::Clamp(FMath::CeilToInt(Girth / Spacing), 6, 48);
	const int32 BallRows = FMath::Clamp(BallColumns / 2, 3, 16);
	const int32 First = Mesh.Vertices.Num();
	for (int32 Row = 0; Row <= BallRows; ++Row)
	{
		const float Height = PI * (static_cast<float>(Row) / BallRows - 0.5f);
		for (int32 Column = 0; Column <= BallColumns; ++Column)
		{
			const float Angle = 2.0f * PI * Column / BallColumns;
			const FVector Out(
				FMath::Cos(Angle) * FMath::Cos(Height), FMath::Sin(Angle) * FMath::Cos(Height), FMath::Sin(Height));
			const FVector Normal =
				FVector(Out.X / Solid.Size.X, Out.Y / Solid.Size.Y, Out.Z / Solid.Size.Z).GetSafeNormal();
			AddVertex(Solid, Solid.From + Solid.Turn.RotateVector(Out * Solid.Size), Solid.Turn.RotateVector(Normal));
		}
	}
	Connect(Solid, First, BallColumns, BallRows);
}

void FFacets::AddLimb(const FSolid& Solid)
{
	const FVector Axis = Solid.To - Solid.From;
	const FVector Along = Axis.GetSafeNormal();
	const FVector Side =
		(Along ^ (FMath::Abs(Along.Z) < 0.9f ? FVector::UpVector : FVector::ForwardVector)).GetSafeNormal();
	const FVector Up = Along ^ Side;
	const int32 Rows = FMath::Max(FMath::CeilToInt(Axis.Size() / Spacing), 1);

	const int32 First = Mesh.Vertices.Num();
	for (int32 Row = 0; Row <= Rows; ++Row)
	{
		const float Share = static_cast<float>(Row) / Rows;
		for (int32 Column = 0; Column <= LimbColumns; ++Column)
		{
			const float Angle = 2.0f * PI * Column / LimbColumns;
			const FVector Normal = Side * FMath::Cos(Angle) + Up * FMath::Sin(Angle);
			AddVertex(
				Solid, Solid.From + Axis * Share + Normal * FMath::Lerp(Solid.Size.X, Solid.Size.Y, Share), Normal);
		}
	}
	Connect(Solid, First, LimbColumns, Rows);
}

int32 FFacets::AddVertex(const FSolid& Solid, const FVector& Position, const FVector& Normal)
{
	FSceneVertex Vertex;
	Vertex.Position = Position;
	Vertex.Normal = Normal;
	if (Solid.bMirrored)
	{
		Vertex.Position.X = -Position.X;
		Vertex.Normal.X = -Normal.X;
	}
	Vertex.Bones[0] = Solid.Bone;
	Vertex.Element = Solid.Element;
	return Mesh.Vertices.Add(Vertex);
}

void FFacets::Connect(const FSolid& Solid, int32 First, int32 Columns, int32 Rows)
{
	for (int32 Row = 0; Row < Rows; ++Row)
	{
		for (int32 Column = 0; Column < Columns; ++Column)
		{
			const int32 A = First + Row * (Columns + 1) + Column, B = A + Columns + 1;
			const int32 Square[] = {A, A + 1, B + 1, B};
			for (const int32 Corner : {0, 1, 2, 0, 2, 3})
				Mesh.Triangles.Add(Square[Solid.bMirrored ? (4 - Corner) % 4 : Corner]);
		}
	}
}
