using Google.Protobuf.Collections;

namespace tern.Game;

/// <summary>A record of the configuration that is filled from its message.</summary>
public interface IConfigRecord<in TMessage>
{
    void Setup(TMessage aPbData);
}

/// <summary>Fills tables and lists of records in place, so that whoever holds the table sees the new content.</summary>
public static class SRecords
{
    public static void Refill<TKey, TRecord, TMessage>(IDictionary<TKey, TRecord> table, MapField<TKey, TMessage> source)
        where TRecord : IConfigRecord<TMessage>, new()
    {
        table.Clear();
        foreach (var (key, message) in source)
            table[key] = New<TRecord, TMessage>(message);
    }

    public static void Refill<TRecord, TMessage>(IList<TRecord> list, RepeatedField<TMessage> source)
        where TRecord : IConfigRecord<TMessage>, new()
    {
        list.Clear();
        foreach (var message in source)
            list.Add(New<TRecord, TMessage>(message));
    }

    private static TRecord New<TRecord, TMessage>(TMessage message) where TRecord : IConfigRecord<TMessage>, new()
    {
        var record = new TRecord();
        record.Setup(message);
        return record;
    }
}
