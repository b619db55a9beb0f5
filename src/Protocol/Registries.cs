using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Tern.Pbs;

/// <summary>The description of "ternconst.proto": seven tables of identifiers and their options.</summary>
public static class TernConstReflection
{
    public static FileDescriptor Descriptor => TernconstReflection.Descriptor;
}

/// <summary>The options that annotate the identifiers of "ternconst.proto".</summary>
public static class TernConstExtensions
{
    public static Extension<EnumOptions, bool> LuaTableIndex => TernconstExtensions.LuaTableIndex;
    public static Extension<EnumOptions, string> Title => TernconstExtensions.Title;
    public static Extension<EnumOptions, bool> GenMsg => TernconstExtensions.GenMsg;
    public static Extension<EnumOptions, bool> GenUkey => TernconstExtensions.GenUkey;
    public static Extension<EnumOptions, string> StrUid => TernconstExtensions.StrUid;
    public static Extension<EnumOptions, bool> NameUid => TernconstExtensions.NameUid;
    public static Extension<EnumValueOptions, string> Desc => TernconstExtensions.Desc;
}
