namespace tern.Game;

public enum EHomeDesorationRoomStatus
{
    /// <summary>A room still to come: shown, without places.</summary>
    Dummy = 0,
    Normal = 1,
}

/// <summary>Every room of the house and every piece of furniture.</summary>
public sealed class SHomeDecorationConfig
{
    public SDictionary<string, SHomeDecorationRoomConfig> Rooms { get; } = new();
    public SDictionary<string, SHomeDecorationFurnitureConfig> Furnitures { get; } = new();

    public void Setup(PbHomeDecorationConfig? aPbData)
    {
        if (aPbData is null)
            return;
        SRecords.Refill(Rooms, aPbData.Rooms);
        SRecords.Refill(Furnitures, aPbData.Furnitures);
    }
}

public sealed class SHomeDecorationRoomConfig : IConfigRecord<PbHomeDecorationRoomConfig>, IComparable<SHomeDecorationRoomConfig>
{
    public string Uid { get; private set; } = "";
    public int Sort { get; private set; }
    public EHomeDesorationRoomStatus Status { get; private set; }

    /// <summary>The room to complete first, empty for the first of a chain.</summary>
    public string PrevUid { get; private set; } = "";

    /// <summary>Furniture points.</summary>
    public int CleanPrice { get; private set; }
    public SDictionary<string, SHomeDecorationRoomPositionConfig> Positions { get; } = new();
    public List<SCondition> Conditions { get; private set; } = [];

    /// <summary>Paid once every place is furnished.</summary>
    public List<SReward> Rewards { get; private set; } = [];

    public void Setup(PbHomeDecorationRoomConfig aPbData)
    {
        (Uid, Sort, Status) = (aPbData.Uid, aPbData.Sort, (EHomeDesorationRoomStatus)aPbData.Status);
        (PrevUid, CleanPrice) = (aPbData.PrevUid, aPbData.CleanPrice);
        SRecords.Refill(Positions, aPbData.Positions);
        (Conditions, Rewards) = (SCondition.Parse(aPbData.Conditions), SReward.Parse(aPbData.Rewards));
    }

    public int CompareTo(SHomeDecorationRoomConfig? aOther) => Sort.CompareTo(aOther?.Sort ?? int.MinValue);
}

/// <summary>A place in a room that takes one piece of furniture.</summary>
public sealed class SHomeDecorationRoomPositionConfig : IConfigRecord<PbHomeDecorationRoomPositionConfig>
{
    public string Uid { get; private set; } = "";
    public int Sort { get; private set; }

    /// <summary>The place of the same room to furnish first.</summary>
    public string PrevUid { get; private set; } = "";

    public void Setup(PbHomeDecorationRoomPositionConfig aPbData) => (Uid, Sort, PrevUid) = (aPbData.Uid, aPbData.Sort, aPbData.PrevUid);
}

public sealed class SHomeDecorationFurnitureConfig : IConfigRecord<PbHomeDecorationFurnitureConfig>
{
    public string Uid { get; private set; } = "";
    public int Id { get; private set; }
    public string RoomUid { get; private set; } = "";
    public string PositionUid { get; private set; } = "";
    public int Sort { get; private set; }

    /// <summary>Furniture points.</summary>
    public int Price { get; private set; }
    public string Icon { get; private set; } = "";

    public void Setup(PbHomeDecorationFurnitureConfig aPbData)
    {
        (Uid, Id, RoomUid, PositionUid) = (aPbData.Uid, aPbData.Id, aPbData.RoomUid, aPbData.PositionUid);
        (Sort, Price, Icon) = (aPbData.Sort, aPbData.Price, aPbData.Icon);
    }
}
