#pragma once

/** The programs that draw levels. Centimetres, X forward, Z up, as everywhere. */
namespace SceneShaders
{
constexpr int MostLamps = 16;
constexpr int MostShadows = 3;
constexpr int MostElements = 64;
constexpr int MostBones = 256;

/** The numbers of a picture and of a thing in it. `FFrameNumbers` and `FItemNumbers` have the same order. */
constexpr char Common[] = R"(
layout(std140) uniform FrameNumbers
{
	mat4 ToScreen;
	vec4 Eye;
	vec4 Sky;
	vec4 Ground;
	vec4 Rim;
	// Where the blur begins, how quickly it grows with the distance, and how far.
	vec4 Focus;
	// The fourth is 0 for what shines from far away; its place is then the way to it.
	vec4 LampPlaces[16];
	// The fourth is the cosine at which the light ends.
	vec4 LampDirections[16];
	// The fourth is how quickly it gets there.
	vec4 LampColors[16];
	mat4 ToShadow[3];
};
layout(std140) uniform ItemNumbers
{
	// Two an element: colour and shine, then glow, the width of strands (negative for curls) and where they grow from.
	vec4 Elements[128];
	// Three a bone.
	vec4 Bones[768];
};
)";

constexpr char ItemVertices[] = R"(
layout(location = 0) in vec3 Position;
layout(location = 1) in vec4 Normal;
layout(location = 2) in uvec4 Indices;
layout(location = 3) in vec4 Shares;
layout(location = 4) in float Swelling;
layout(location = 5) in vec2 PrintPlace;
layout(location = 6) in vec4 Way;
uniform int HasBones;
#ifdef STRANDS
out vec4 Growth;
#endif
invariant gl_Position;
out vec4 Place;
out vec4 Facing;
out vec4 Color;
out vec2 PicturePlace;

vec4 GetRow(int Row)
{
	if (HasBones == 0)
		return Bones[Row];
	int A = int(Indices.x) * 3 + Row, B = int(Indices.y) * 3 + Row, C = int(Indices.z) * 3 + Row;
	return Bones[A] * Shares.x + Bones[B] * Shares.y + Bones[C] * (1.0 - Shares.x - Shares.y);
}

void main()
{
	vec4 Rows[3] = vec4[3](GetRow(0), GetRow(1), GetRow(2));
	vec4 Start = vec4(Position + Way.xyz * Swelling, 1.0);
	Place = vec4(dot(Rows[0], Start), dot(Rows[1], Start), dot(Rows[2], Start), Normal.w);
	gl_Position = ToScreen * vec4(Place.xyz, 1.0);
	int Element = int(Indices.w) * 2, Other = int(Shares.w * 255.0 + 0.5) * 2;
	vec4 Own = Elements[Element];
	Color = vec4(mix(Own.rgb, Elements[Other].rgb, Shares.z), Elements[Element + 1].x);
	Facing = vec4(dot(Rows[0].xyz, Normal.xyz), dot(Rows[1].xyz, Normal.xyz), dot(Rows[2].xyz, Normal.xyz), Own.a);
	PicturePlace = PrintPlace;
#ifdef STRANDS
	Growth = vec4(Position.xy - Elements[Element + 1].zw, Position.z, Elements[Element + 1].y);
#endif
}
)";

/**
 * ADD_LAMPS calls a function for every lamp: a loop takes twice as long on drivers that draw on the processor. STILL is
 * for what never moves, and looks the same from everywhere.
 */
constexpr char ItemPixels[] = R"(
in vec4 Place;
in vec4 Facing;
in vec4 Color;
uniform sampler2DArrayShadow Shadows;
out vec4 Shown;

// Bright places keep their colour.
vec3 Expose(vec3 Light)
{
	return sqrt(clamp(Light * (2.51 * Light + 0.03) / (Light * (2.43 * Light + 0.59) + 0.14), 0.0, 1.0));
}

vec3 Normal;
vec3 ToEye;
vec3 Diffuse;
vec3 Shine = vec3(0.0);
// Who keeps a lamp away keeps other light away, too.
float Covered = 1.0;

#ifdef STRANDS
in vec4 Growth;

float GetNoise(vec3 At)
{
	vec3 Cell = floor(At), Part = At - Cell;
	Part *= Part * (3.0 - 2.0 * Part);
	vec4 Corners = vec4(0.0, 157.0, 113.0, 270.0) + dot(Cell, vec3(1.0, 157.0, 113.0));
	vec4 Near = fract(sin(Corners) * 43758.5453), Far = fract(sin(Corners + 1.0) * 43758.5453);
	vec4 Row = mix(Near, Far, Part.x);
	vec2 Column = mix(Row.xz, Row.yw, Part.y);
	return mix(Column.x, Column.y, Part.z);
}

// Hair grows from the crown to all sides. From 0 between strands to 1; too thin ones are seen as one.
float GetStrand()
{
	float Away = length(Growth.xy);
	vec3 Combed = vec3(Growth.xy * (8.0 / max(Away, 0.5)), (Away - Growth.z) * 0.12);
	vec3 At = (Growth.w > 0.0 ? Combed : Growth.xyz) / max(abs(Growth.w), 0.01);
	float Thinness = max(length(dFdx(At)), length(dFdy(At)));
	// Curls hold each other up, so less light gets lost between them.
	return mix(0.5, GetNoise(At), (1.0 - clamp(Thinness - 0.5, 0.0, 1.0)) * (Growth.w > 0.0 ? 1.0 : 0.45));
}
#endif

// Large lamps throw soft shadows. On what is far away, a hard edge is as good.
#ifdef STILL
const int TapCount = 1;
const vec2 TapPlaces[1] = vec2[1](vec2(0.0));
#else
const int TapCount = 6;
const vec2 TapPlaces[6] = vec2[6](vec2(0.0017, 0.0000), vec2(-0.0022, 0.0020), vec2(0.0003, -0.0039), vec2(0.0028, 0.0036), vec2(-0.0051, -0.0009), vec2(0.0048, -0.0031));
#endif

// 0 where something stands before the lamp.
float SeeLamp(int Lamp)
{
	vec4 Seen = ToShadow[Lamp] * vec4(Place.xyz + Normal * 1.5, 1.0);
	vec3 Where = Seen.xyz / Seen.w;
	bool IsOnMap = all(lessThan(abs(Where.xy - 0.5), vec2(0.5)));
	float Lit = IsOnMap ? 0.0 : 1.0;
	// A loop is the only thing that such drivers skip.
	for (int Taps = IsOnMap ? TapCount : 0; Taps > 0; --Taps)
		Lit += texture(Shadows, vec4(Where.xy + TapPlaces[Taps - 1], Lamp, Where.z)) / float(TapCount);
	return Lit;
}

// The side that looks away from a lamp is dark by itself; there the map would only add noise.
void AddLamp(int Lamp, float Visible)
{
	vec3 ToLamp = normalize(LampPlaces[Lamp].xyz - Place.xyz * LampPlaces[Lamp].w);
	float Cone = -dot(ToLamp, LampDirections[Lamp].xyz);
	float Strength = clamp((Cone - LampDirections[Lamp].w) * LampColors[Lamp].w, 0.0, 1.0);
	float Towards = dot(Normal, ToLamp);
	vec3 Light = LampColors[Lamp].rgb * (Strength * max(Visible, 1.0 - smoothstep(-0.1, 0.2, Towards)));
	Covered *= mix(0.75, 1.0, Visible);
	// Light goes a little way round, as it does on skin.
	Diffuse += Light * (max((Towards + 0.2) / 1.2, 0.0) * (0.35 + 0.65 * Place.w));
#ifndef STILL
	float Mirrored = max(dot(Normal, normalize(ToLamp + ToEye)), 0.0) * step(0.0, Towards);
	Mirrored *= Mirrored;
	Mirrored *= Mirrored;
	Mirrored *= Mirrored;
	Shine += Light * (Mirrored * Mirrored);
#endif
}

void main()
{
	Normal = normalize(Facing.xyz);
	ToEye = normalize(Eye.xyz - Place.xyz);
	float Openness = Place.w, Upwards = 0.5 + 0.5 * Normal.z;
	Diffuse = mix(Ground.rgb, Sky.rgb, Upwards) * Openness;
	ADD_LAMPS
	vec3 Light = Color.rgb * (Diffuse + Color.a);
#ifdef STRANDS
	float Strand = GetStrand() * 1.6 + 0.2;
	Light *= Strand;
	Shine *= Strand * Strand;
#endif
#ifdef STILL
	Light *= Covered;
#else
	float Edge = 1.0 - max(dot(Normal, ToEye), 0.0);
	Light += Shine * (Facing.w * Openness);
	Light += Rim.rgb * (Edge * Edge * Edge * Upwards * Openness) * (Color.rgb + 0.15);
#endif
	float Blur = clamp((1.0 / gl_FragCoord.w - Focus.x) * Focus.y, 0.0, 1.0) * Focus.z;
	Shown = vec4(Expose(Light), 1.0 - Blur);
}
)";

constexpr char ShadowPixels[] = R"(
void main()
{
}
)";

/** Multiplied with what is there, so that light and shade of the skin stay. */
constexpr char PrintPixels[] = R"(
in vec2 PicturePlace;
uniform sampler2D Picture;
uniform vec4 Ink;
out vec4 Shown;
void main()
{
	float Share = texture(Picture, PicturePlace).a;
	if (any(greaterThan(abs(PicturePlace - 0.5), vec2(0.5))))
		Share = 0.0;
	Shown = vec4(1.0 - Share * (1.0 - Ink.rgb), 1.0);
}
)";

/** Soft dots that face the camera; four corners each. */
constexpr char ParticleVertices[] = R"(
layout(location = 0) in vec4 Dot;
layout(location = 1) in vec4 DotColor;
uniform vec4 Right;
uniform vec4 Up;
out vec2 Corner;
out vec4 Color;
void main()
{
	Corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
	gl_Position = ToScreen * vec4(Dot.xyz + (Right.xyz * Corner.x + Up.xyz * Corner.y) * Dot.w, 1.0);
	Color = DotColor;
}
)";

constexpr char ParticlePixels[] = R"(
in vec2 Corner;
in vec4 Color;
out vec4 Shown;
void main()
{
	float Share = clamp(1.0 - dot(Corner, Corner), 0.0, 1.0) * Color.a;
	Shown = vec4(Color.rgb * Share, Share);
}
)";

/** From the samples to the finished picture. */
constexpr char DevelopVertices[] = R"(
void main()
{
	gl_Position = vec4(vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4.0 - 1.0, 0.0, 1.0);
}
)";

/** With LENS, what isn't opaque is blurred that much. */
constexpr char DevelopPixels[] = R"(
uniform sampler2DMS Samples;
uniform int SampleCount;
uniform vec4 Mood;
out vec4 Shown;

vec4 GetPixel(ivec2 Place)
{
	vec4 Sum = vec4(0.0);
	for (int Sample = 0; Sample < SampleCount; ++Sample)
		Sum += texelFetch(Samples, Place, Sample);
	return Sum / float(SampleCount);
}

#ifdef LENS
// How far blurred things spread, in pixels; how far colours drift apart; the share that stays clear.
uniform vec4 Lens;

vec3 GetBlurred(vec4 Pixel, ivec2 Place, ivec2 Size)
{
	const int Taps = 32;
	float Blur = 1.0 - Pixel.a;
	vec4 Sum = vec4(Pixel.rgb, 1.0) * 0.01;
	for (int Tap = 0; Tap < (Blur > 0.03 ? Taps : 0); ++Tap)
	{
		float Angle = float(Tap) * 2.4, Away = sqrt((float(Tap) + 0.5) / float(Taps)) * Lens.x * Blur;
		ivec2 Beside = Place + ivec2(round(vec2(cos(Angle), sin(Angle)) * Away));
		vec4 Other = texelFetch(Samples, clamp(Beside, ivec2(0), Size - 1), 0);
		// What is sharp stays where it is.
		Sum += vec4(Other.rgb, 1.0) * min((1.0 - Other.a) * 4.0, 1.0);
	}
	// Where something sharp covers a part of the pixel, that part stays.
	return mix(Pixel.rgb, Sum.rgb / Sum.a, min(Blur * 1.2, 1.0));
}
#endif

void main()
{
	ivec2 Place = ivec2(gl_FragCoord.xy);
	vec4 Pixel = GetPixel(Place);
#ifdef LENS
	ivec2 Size = textureSize(Samples);
	vec2 FromMiddle = gl_FragCoord.xy / vec2(Size) * 2.0 - 1.0;
	float Drift = max(length(FromMiddle) - Lens.z, 0.0) * Lens.y;
	ivec2 Shift = ivec2(round(FromMiddle * Drift * vec2(Size)));
	vec3 Color = GetBlurred(Pixel, Place, Size);
	if (Shift != ivec2(0))
	{
		Color.r = GetPixel(clamp(Place + Shift, ivec2(0), Size - 1)).r;
		Color.b = GetPixel(clamp(Place - Shift, ivec2(0), Size - 1)).b;
	}
	Pixel = vec4(Color, 1.0);
#endif
	float Brightness = dot(Pixel.rgb, vec3(0.3, 0.59, 0.11));
	float Kept = Brightness < Mood.z ? 1.0 - Mood.y : 1.0;
	Shown = vec4(mix(Pixel.rgb, vec3(Brightness), Mood.x) * Kept, Pixel.a);
}
)";
}
