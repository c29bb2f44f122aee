#include "Platform/CanvasPainter.h"

#include "Core/IntRect.h"
#include "Platform/DrawTexture.h"
#include "Platform/GraphicsCard.h"
#include "Platform/PixelPainter.h"
#include "Platform/Shader.h"

#include <epoxy/gl.h>
#include <utility>

namespace
{
constexpr char VertexText[] = R"(
layout(location = 0) in vec2 Position;
layout(location = 1) in vec2 Place;
layout(location = 2) in vec4 Color;
uniform vec4 Scale;
out vec2 TexturePlace;
out vec4 Tint;
void main()
{
	gl_Position = vec4(Position * Scale.xy + Scale.zw, 0.0, 1.0);
	TexturePlace = Place;
	Tint = vec4(Color.rgb * Color.a, Color.a);
}
)";

constexpr char PixelText[] = R"(
in vec2 TexturePlace;
in vec4 Tint;
uniform sampler2D Texture;
out vec4 Shown;
void main()
{
	Shown = texture(Texture, TexturePlace) * Tint;
}
)";

/** For what multiplies: a transparent place must not blacken what lies below. */
constexpr char SolidPixelText[] = R"(
in vec2 TexturePlace;
in vec4 Tint;
uniform sampler2D Texture;
out vec4 Shown;
void main()
{
	vec4 Color = texture(Texture, TexturePlace) * Tint;
	Shown = vec4(Color.rgb / max(Color.a, 0.001), 1.0);
}
)";

constexpr char GreyPixelText[] = R"(
in vec2 TexturePlace;
in vec4 Tint;
uniform sampler2D Texture;
out vec4 Shown;
void main()
{
	vec4 Color = texture(Texture, TexturePlace) * Tint;
	Shown = vec4(vec3(dot(Color.rgb, vec3(0.299, 0.587, 0.114))), Color.a);
}
)";

/** What stays the same from picture to picture. */
struct FCanvasTools
{
	FShader Translucent{"", VertexText, PixelText};
	FShader Solid{"", VertexText, SolidPixelText};
	FShader Grey{"", VertexText, GreyPixelText};
	uint32 Corners = 0;
	uint32 Layout = 0;

	const FShader& FindShader(ESimpleElementBlendMode Blend) const
	{
		if (Blend == SE_BLEND_Modulate)
			return Solid;
		return Blend == SE_BLEND_Grey ? Grey : Translucent;
	}

	FCanvasTools()
	{
		glGenVertexArrays(1, &Layout);
		glGenBuffers(1, &Corners);
		glBindVertexArray(Layout);
		glBindBuffer(GL_ARRAY_BUFFER, Corners);
		constexpr int Stride = sizeof(FDrawVertex);
		const auto At = [](size_t Offset) { return reinterpret_cast<const void*>(Offset); };
		glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, Stride, At(offsetof(FDrawVertex, Position)));
		glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, Stride, At(offsetof(FDrawVertex, UV)));
		glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, Stride, At(offsetof(FDrawVertex, Color)));
		for (const uint32 Attribute : {0, 1, 2})
			glEnableVertexAttribArray(Attribute);
	}

	/** Those of a card that was lost went with it. */
	static const FCanvasTools& Get()
	{
		static const FCanvasTools* Tools = nullptr;
		static int32 Generation = 0;
		if (std::exchange(Generation, FGraphicsCard::GetGeneration()) != FGraphicsCard::GetGeneration())
			Tools = new FCanvasTools;
		return *Tools;
	}
};

void SetBlend(ESimpleElementBlendMode Blend)
{
	switch (Blend)
	{
	case SE_BLEND_Opaque:
		return glBlendFunc(GL_ONE, GL_ZERO);
	case SE_BLEND_Additive:
		return glBlendFuncSeparate(GL_ONE, GL_ONE, GL_ZERO, GL_ONE);
	case SE_BLEND_Modulate:
		return glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
	default:
		return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
	}
}
}

static bool CoversAll(const FDrawVertex* Corners, const FIntPoint& Size)
{
	const FVector2D &Start = Corners[0].Position, &End = Corners[2].Position;
	const auto IsOpaque = [](const FDrawVertex& Corner) { return Corner.Color[3] == 255; };
	return IsRectangle(Corners) && Start.X <= 0.0f && Start.Y <= 0.0f && End.X >= Size.X && End.Y >= Size.Y
		&& std::all_of(Corners, Corners + 6, IsOpaque);
}

/**
 * What lies below a rectangle that hides everything needn't be drawn, and levels needn't be painted for it. Nothing, if
 * there is no such rectangle.
 */
static int32 FindHiding(const FDrawList& List, const FIntPoint& Size)
{
	for (int32 Index = List.GetBatches().Num() - 1; Index >= 0; --Index)
	{
		const FDrawBatch& Batch = List.GetBatches()[Index];
		const bool bSolid = Batch.Texture == FTextureResource::White() && Batch.Blend <= SE_BLEND_Translucent;
		if (!(bSolid || Batch.Blend == SE_BLEND_Opaque) || !(Batch.Scissor == FIntRect({}, Size)))
			continue;
		for (int32 First = 0; First + 6 <= Batch.VertexCount; First += 3)
		{
			if (CoversAll(&List.GetVertices()[Batch.FirstVertex + First], Size))
				return Index;
		}
	}
	return INDEX_NONE;
}

void FCanvasPainter::Prepare(const FDrawList& List, const FIntPoint& Size)
{
	for (int32 Index = FMath::Max(FindHiding(List, Size), 0); Index < List.GetBatches().Num(); ++Index)
		FDrawTexture::Prepare(*List.GetBatches()[Index].Texture);
}

void FCanvasPainter::Draw(const FDrawList& List, const FDrawTarget& Target, const FColor& Background)
{
	Draw(List, Target, Background, {{}, Target.Size});
}

void FCanvasPainter::Draw(
	const FDrawList& List, const FDrawTarget& Target, const FColor& Background, const FIntRect& Changed)
{
	// Textures that are targets themselves are drawn now, before this one is begun.
	Prepare(List, Target.Size);
	const int32 Hiding = FindHiding(List, Target.Size), FirstSeen = FMath::Max(Hiding, 0);

	if (Target.Pixels)
		return FPixelPainter::Draw(List, FirstSeen, Target, Hiding == INDEX_NONE ? &Background : nullptr, Changed);
	const FCanvasTools& Tools = FCanvasTools::Get();
	Target.Clear(Background);
	if (List.GetBatches().IsEmpty())
		return;
	const int64 Bytes = List.GetVertices().Num() * static_cast<int64>(sizeof(FDrawVertex));
	glBindVertexArray(Tools.Layout);
	glBindBuffer(GL_ARRAY_BUFFER, Tools.Corners);
	glBufferData(GL_ARRAY_BUFFER, Bytes, List.GetVertices().GetData(), GL_STREAM_DRAW);

	const float Down = Target.IsUpsideDown() ? -1.0f : 1.0f;
	for (const FShader* Shader : {&Tools.Solid, &Tools.Grey, &Tools.Translucent})
	{
		Shader->Use();
		Shader->Set("Scale", 2.0f / Target.Size.X, 2.0f * Down / Target.Size.Y, -1.0f, -Down);
	}
	glEnable(GL_BLEND);
	glEnable(GL_SCISSOR_TEST);
	const FShader* Used = &Tools.Translucent;
	for (int32 Index = FirstSeen; Index < List.GetBatches().Num(); ++Index)
	{
		const FDrawBatch& Batch = List.GetBatches()[Index];
		const FDrawTexture* Texture = FDrawTexture::Prepare(*Batch.Texture);
		if (!Texture)
			continue;
		const FShader& Wanted = Tools.FindShader(Batch.Blend);
		if (std::exchange(Used, &Wanted) != &Wanted)
			Wanted.Use();
		SetBlend(Batch.Blend);
		Texture->Use();
		const FIntRect& Clip = Batch.Scissor;
		glScissor(
			Clip.Min.X, Target.IsUpsideDown() ? Target.Size.Y - Clip.Max.Y : Clip.Min.Y, Clip.Width(), Clip.Height());
		glDrawArrays(GL_TRIANGLES, Batch.FirstVertex, Batch.VertexCount);
	}
	glDisable(GL_SCISSOR_TEST);
	glDisable(GL_BLEND);
	FGraphicsCard::GetEffort().DrawCalls += List.GetBatches().Num();
	FGraphicsCard::GetEffort().UploadedBytes += Bytes;
}
