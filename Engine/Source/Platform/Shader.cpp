#include "Platform/Shader.h"

#include "Core/Log.h"

#include <epoxy/gl.h>

DEFINE_LOG_CATEGORY_STATIC(LogShader, Log, All);

static uint32 Compile(uint32 Kind, const char* Options, const char* Common, const char* Text)
{
	const char* Parts[] = {"#version 330 core\n", Options, Common, Text};
	const uint32 Shader = glCreateShader(Kind);
	glShaderSource(Shader, 4, Parts, nullptr);
	glCompileShader(Shader);
	return Shader;
}

static void ReportFault(uint32 Program, const uint32 (&Shaders)[2])
{
	char Complaint[2048] = {};
	for (const uint32 Shader : Shaders)
	{
		int Compiled = 0;
		glGetShaderiv(Shader, GL_COMPILE_STATUS, &Compiled);
		if (!Compiled && !Complaint[0])
			glGetShaderInfoLog(Shader, sizeof(Complaint), nullptr, Complaint);
	}
	if (!Complaint[0])
		glGetProgramInfoLog(Program, sizeof(Complaint), nullptr, Complaint);
	PG_LOG(LogShader, Warning, TEXT("The graphics driver refuses a program: %s"), *FString(Complaint).TrimEnd());
}

FShader::FShader(const char* Common, const char* Vertices, const char* Pixels, const char* Options)
	: Program(glCreateProgram())
{
	const uint32 Shaders[] = {
		Compile(GL_VERTEX_SHADER, Options, Common, Vertices), Compile(GL_FRAGMENT_SHADER, Options, Common, Pixels)};
	for (const uint32 Shader : Shaders)
		glAttachShader(Program, Shader);
	glLinkProgram(Program);
	int Linked = 0;
	glGetProgramiv(Program, GL_LINK_STATUS, &Linked);
	bGood = Linked != 0;
	if (!bGood)
		ReportFault(Program, Shaders);
	for (const uint32 Shader : Shaders)
		glDeleteShader(Shader);
}

void FShader::Use() const
{
	glUseProgram(Program);
}

void FShader::Set(const char* Name, int32 Value) const
{
	glUniform1i(glGetUniformLocation(Program, Name), Value);
}

void FShader::Set(const char* Name, float X, float Y, float Z, float W) const
{
	glUniform4f(glGetUniformLocation(Program, Name), X, Y, Z, W);
}

void FShader::SetBlock(const char* Name, uint32 Place) const
{
	const uint32 Block = glGetUniformBlockIndex(Program, Name);
	if (Block != GL_INVALID_INDEX)
		glUniformBlockBinding(Program, Block, Place);
}
