/*
 * Holds the OpenGL functions as raw pointers, which SDL looks up by name when the class is
 * initialized, so a context has to exist before a function field is first used. The constants are
 * compiled into their callers and need no context. Each alias below is a parameter list shared by
 * the functions that have it; the casts are unchecked, so an alias must match the C signature
 * exactly. New and Free wrap the functions that make or delete a number of objects, for the case
 * of one.
 */
using System.Runtime.CompilerServices;
using SDL;
using unsafe Answer = delegate* unmanaged<uint, uint, int*, void>;
using unsafe Area = delegate* unmanaged<int, int, int, int, void>;
using unsafe Attach = delegate* unmanaged<uint, uint, uint, uint, int, void>;
using unsafe Await = delegate* unmanaged<nint, uint, ulong, void>;
using unsafe Choose = delegate* unmanaged<uint, uint, int, void>;
using unsafe CopyPart = delegate* unmanaged<uint, int, int, int, int, int, int, int, void>;
using unsafe Describe = delegate* unmanaged<uint, int, uint, byte, int, nint, void>;
using unsafe Draw = delegate* unmanaged<uint, int, uint, nint, void>;
using unsafe Fill = delegate* unmanaged<uint, nint, void*, uint, void>;
using unsafe FillPart = delegate* unmanaged<uint, nint, nint, void*, void>;
using unsafe Number = delegate* unmanaged<uint, void>;
using unsafe Paint = delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>;
using unsafe Place = delegate* unmanaged<uint, byte*, int>;
using unsafe ReadPicture = delegate* unmanaged<uint, int, uint, uint, void*, void>;
using unsafe ReadScreen = delegate* unmanaged<int, int, int, int, uint, uint, void*, void>;
using unsafe Some = delegate* unmanaged<int, uint*, void>;
using unsafe Source = delegate* unmanaged<uint, int, byte**, int*, void>;
using unsafe Tell = delegate* unmanaged<uint, int, int*, byte*, void>;
using unsafe Tint = delegate* unmanaged<float, float, float, float, void>;
using unsafe Pair = delegate* unmanaged<uint, uint, void>;
using unsafe Uniform = delegate* unmanaged<int, int, void*, void>;

namespace Engine;

/// <summary>What is used of OpenGL 3.3. The driver is asked for it once there is a window.</summary>
internal static unsafe class Gl
{
    public const uint Triangles = 4, One = 1, OneMinusSrcAlpha = 0x303, Blend = 0xBE2, ScissorTest = 0xC11, ColorBufferBit = 0x4000;
    public const uint UnsignedByte = 0x1401, UnsignedShort = 0x1403, Float = 0x1406;
    public const uint ArrayBuffer = 0x8892, ElementArrayBuffer = 0x8893, StaticDraw = 0x88E4, DynamicDraw = 0x88E8;
    /// <summary>
    /// Further texture units count on from Texture0: unit 1 is 0x84C1.
    /// </summary>
    public const uint Texture2D = 0xDE1, Texture0 = 0x84C0, Rgba = 0x1908;
    public const uint TextureMagFilter = 0x2800, TextureMinFilter = 0x2801, TextureWrapS = 0x2802, TextureWrapT = 0x2803;
    /// <summary>
    /// These are int, unlike the rest, because TexParameteri takes its value and TexImage2D its
    /// internal format as a signed number.
    /// </summary>
    public const int Rgba8 = 0x8058, Nearest = 0x2600, Linear = 0x2601, Repeat = 0x2901, ClampToEdge = 0x812F;
    public const uint Framebuffer = 0x8D40, ColorAttachment0 = 0x8CE0;
    /// <summary>
    /// CompileStatus is asked with GetShaderiv, LinkStatus with GetProgramiv; an answer of 0 means
    /// failure.
    /// </summary>
    public const uint FragmentShader = 0x8B30, VertexShader = 0x8B31, CompileStatus = 0x8B81, LinkStatus = 0x8B82;
    public const uint Drawn = 0x9117;                                      // GL_SYNC_GPU_COMMANDS_COMPLETE

    /// <summary>
    /// A field's name is part of the lookup: ActiveTexture asks for glActiveTexture. Renaming a
    /// field therefore changes which function is found.
    /// </summary>
    public static readonly Number ActiveTexture = (Number)Find();
    public static readonly Pair AttachShader = (Pair)Find();
    public static readonly Pair BindBuffer = (Pair)Find();
    public static readonly Pair BindFramebuffer = (Pair)Find();
    public static readonly Pair BindTexture = (Pair)Find();
    public static readonly Number BindVertexArray = (Number)Find();
    public static readonly Pair BlendFunc = (Pair)Find();
    public static readonly Fill BufferData = (Fill)Find();
    public static readonly FillPart BufferSubData = (FillPart)Find();
    public static readonly Number Clear = (Number)Find();
    public static readonly Tint ClearColor = (Tint)Find();
    public static readonly Number CompileShader = (Number)Find();
    public static readonly Some DeleteFramebuffers = (Some)Find();
    /// <summary>
    /// Copies from the framebuffer bound for reading into the texture bound to the active unit,
    /// without a way through main memory.
    /// </summary>
    public static readonly CopyPart CopyTexSubImage2D = (CopyPart)Find();
    public static readonly delegate* unmanaged<uint> CreateProgram = (delegate* unmanaged<uint>)Find();
    public static readonly delegate* unmanaged<uint, uint> CreateShader = (delegate* unmanaged<uint, uint>)Find();
    public static readonly Number DeleteProgram = (Number)Find();
    public static readonly Number DeleteShader = (Number)Find();
    public static readonly delegate* unmanaged<nint, void> DeleteSync = (delegate* unmanaged<nint, void>)Find();
    public static readonly Some DeleteTextures = (Some)Find();
    public static readonly Number Disable = (Number)Find();
    /// <summary>
    /// With an ElementArrayBuffer bound, the last argument is an offset into it in bytes, not an
    /// index: with UnsignedShort, index 6 starts at 12.
    /// </summary>
    public static readonly Draw DrawElements = (Draw)Find();
    public static readonly Number Enable = (Number)Find();
    public static readonly Number EnableVertexAttribArray = (Number)Find();
    /// <summary>
    /// Returns a handle that DeleteSync has to free. The condition to pass is Drawn.
    /// </summary>
    public static readonly delegate* unmanaged<uint, uint, nint> FenceSync = (delegate* unmanaged<uint, uint, nint>)Find();
    public static readonly Attach FramebufferTexture2D = (Attach)Find();
    public static readonly Some GenBuffers = (Some)Find();
    public static readonly Some GenFramebuffers = (Some)Find();
    public static readonly Some GenTextures = (Some)Find();
    public static readonly Some GenVertexArrays = (Some)Find();
    public static readonly Answer GetProgramiv = (Answer)Find();
    public static readonly Tell GetShaderInfoLog = (Tell)Find();
    public static readonly Answer GetShaderiv = (Answer)Find();
    /// <summary>
    /// Reads a whole level of the bound texture, where ReadPixels takes a rectangle of the bound
    /// framebuffer.
    /// </summary>
    public static readonly ReadPicture GetTexImage = (ReadPicture)Find();
    /// <summary>
    /// Wants a name that ends in a zero byte. It answers -1 for a uniform the linked program
    /// doesn't use, and setting location -1 does nothing.
    /// </summary>
    public static readonly Place GetUniformLocation = (Place)Find();
    public static readonly Number LinkProgram = (Number)Find();
    public static readonly ReadScreen ReadPixels = (ReadScreen)Find();
    /// <summary>
    /// Belongs to OpenGL 4.1, so a driver that offers only 3.3 may not have it and the pointer can
    /// be null.
    /// </summary>
    public static readonly delegate* unmanaged<void> ReleaseShaderCompiler = (delegate* unmanaged<void>)Find();
    public static readonly Area Scissor = (Area)Find();
    public static readonly Source ShaderSource = (Source)Find();
    public static readonly Paint TexImage2D = (Paint)Find();
    public static readonly Choose TexParameteri = (Choose)Find();
    /// <summary>
    /// Has the shape of TexImage2D, but other meanings: the third to sixth numbers are x, y, width
    /// and height here, and internal format, width, height and border there. The compiler can't
    /// tell a mix-up.
    /// </summary>
    public static readonly Paint TexSubImage2D = (Paint)Find();
    /// <summary>
    /// In this family the second argument counts vectors, not floats: Uniform4fv with 2 reads eight
    /// floats.
    /// </summary>
    public static readonly Uniform Uniform1fv = (Uniform)Find();
    /// <summary>
    /// A sampler is given the plain number of its unit, so 1 and not Texture0 + 1.
    /// </summary>
    public static readonly delegate* unmanaged<int, int, void> Uniform1i = (delegate* unmanaged<int, int, void>)Find();
    public static readonly Uniform Uniform2fv = (Uniform)Find();
    public static readonly Uniform Uniform3fv = (Uniform)Find();
    public static readonly Uniform Uniform4fv = (Uniform)Find();
    public static readonly Number UseProgram = (Number)Find();
    public static readonly Describe VertexAttribPointer = (Describe)Find();
    public static readonly Area Viewport = (Area)Find();
    /// <summary>
    /// Makes the graphics card wait for the fence, while the calling thread goes on.
    /// </summary>
    public static readonly Await WaitSync = (Await)Find();

    /// <summary>
    /// Fits the Gen functions. Shaders and programs come one at a time from CreateShader and
    /// CreateProgram instead. The address of a local needs no pinning, since it lies on the stack.
    /// </summary>
    public static uint New(Some make)
    {
        uint id;
        make(1, &id);
        return id;
    }

    /// <summary>
    /// The parameter is a copy, so the caller's own id keeps its value and must not be used
    /// afterwards. OpenGL ignores an id of 0.
    /// </summary>
    public static void Free(Some delete, uint id) => delete(1, &id);

    /// <summary>
    /// The compiler fills in the name of the field being initialized, so calls are left without an
    /// argument. SDL returns null for a function it can't find, which shows only once the pointer
    /// is called.
    /// </summary>
    private static nint Find([CallerMemberName] string name = "") => SDL3.SDL_GL_GetProcAddress("gl" + name);
}
