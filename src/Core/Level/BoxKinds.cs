namespace tern.Game;

public enum EBoxType
{
    /// <summary>A shelf with three columns.</summary>
    Box3 = 0,
    Box1 = 1,
}

public enum EBoxStyle
{
    Box1 = 0,
    Box3 = 1,
    Box31 = 2,
    Box32 = 3,
}

public enum EBox1Style
{
    Box1 = 0,
}

public enum EBox3Style
{
    Box3 = 0,
    Box3_1_1 = 1,
    Box3_1_2 = 2,
    Box3_2_1 = 3,
    Box3_3_1 = 4,
    Box3_3_2 = 5,
    Box3_4_1 = 6,
    Box3_4_2 = 7,
}

/// <summary>Each has a row in <see cref="SBoxKind"/>.</summary>
public enum EBoxBehavior
{
    None = 0,

    /// <summary>A turntable: front and back row change places.</summary>
    Swap = 1,

    /// <summary>A cold shelf: a slot that was emptied is sold out.</summary>
    Freeze = 2,
}

public enum EBoxMoveOrientation
{
    Still = 0,
    Left = 1,
    Right = 2,
    Up = 3,
    Down = 4,
}
