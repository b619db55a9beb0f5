using System.Globalization;
using System.Reflection;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Xml.Linq;

namespace Tern.Sheets;

/// <summary>
/// Writes the sheets of a workbook as the data files that games read. A text is made whole before its file is touched, so a
/// sheet that cannot be written leaves the old file as it was.
/// </summary>
public sealed class SExcelUtility
{
    private const string Line = "\r\n";
    private const string Instances = "http://www.w3.org/2001/XMLSchema-instance";

    private static readonly JsonSerializerOptions json = new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly List<Sheet> mResultSet;
    private readonly string xmlPath;
    private readonly List<string> mList = [];
    private readonly List<string> sList = [];

    /// <param name="excelFile">The workbook.</param>
    /// <param name="dataFolder">Where "xmlName.xml" lies, which names the records of each workbook.</param>
    public SExcelUtility(string excelFile, string? dataFolder = null)
    {
        mResultSet = Sheet.ReadAll(excelFile);
        xmlPath = Path.Combine(dataFolder ?? Environment.CurrentDirectory, "xmlName.xml");
    }

    /// <summary>Where the first sheet is empty, only Lua and keyed files have something to tell.</summary>
    public bool HasFirst => First != null;

    /// <summary>The first sheet, unless there is nothing in it.</summary>
    private Sheet? First => mResultSet.FirstOrDefault() is { IsEmpty: false } sheet ? sheet : null;

    public void ConvertToJson(string JsonPath, Encoding encoding)
    {
        if (First is { } sheet) Write(JsonPath, JsonSerializer.Serialize(sheet.Records, json), encoding);
    }

    public void ConvertToLua(string luaPath, Encoding encoding)
    {
        if (mResultSet.Count == 0) return;
        var text = new StringBuilder("local datas = {" + Line);
        foreach (var sheet in mResultSet.Where(static sheet => !sheet.IsEmpty))
        {
            text.Append($"\t[{Quote(sheet.Name)}] = {{{Line}");
            foreach (var record in sheet.Records)
            {
                text.Append("\t\t{" + Line);
                foreach (var (key, value) in record) text.Append($"\t\t\t[{Quote(key)}] = {LuaValue(value)},{Line}");
                text.Append("\t\t}," + Line);
            }
            text.Append("\t}," + Line);
        }
        Write(luaPath, text.Append("}" + Line + "return datas").ToString(), encoding);
    }

    public void ConvertToCSV(string CSVPath, Encoding encoding)
    {
        if (First is not { } sheet) return;
        Write(CSVPath, string.Concat(sheet.Rows.Select(static row => string.Concat(row.Select(static cell => Sheet.Text(cell) + ",")) + Line)), encoding);
    }

    /// <summary>A file for each sheet, with the second column as key and the third as default.</summary>
    public void ConvertToCSVS(string CSVPath, Encoding encoding)
    {
        foreach (var sheet in mResultSet)
        {
            if (sheet.Name != Path.GetFileName(sheet.Name)) throw new InvalidDataException($"\"{sheet.Name}\" cannot be the name of a file.");
            var path = Path.Combine(CSVPath, sheet.Name + ".csv");
            if (sheet.IsEmpty)
            {
                File.Delete(path);
                continue;
            }
            if (sheet.Rows is [_, { Length: < 3 }, ..]) throw new InvalidDataException($"\"{sheet.Name}\" has no third column for the defaults.");
            IEnumerable<string>[] lines =
            [
                ["key", "type", "default", .. sheet.Keys.Skip(2).Select(EscapeField)],
                .. sheet.Rows.Skip(1).Select(static row => row.Select(static cell => EscapeField(Sheet.Text(cell))).ToArray())
                    .Select(static row => (IEnumerable<string>)[row[1], "string", row[2], .. row.Skip(2)]),
            ];
            Write(path, string.Concat(lines.Select(static line => string.Join(',', line) + Line)), encoding);
        }
    }

    public void ConvertToXml(string XmlFile)
    {
        ReadXmlName();
        var workbook = Path.GetFileNameWithoutExtension(XmlFile);
        if (First is not { } sheet) return;
        var wraps = mList.Zip(sList).Where(entry => entry.First == workbook).Select(static entry => entry.Second).ToArray();
        var tellsEmpty = workbook.Contains("Name", StringComparison.Ordinal);
        var text = new StringBuilder($"""<?xml version="1.0" encoding="UTF-8" standalone="yes"?>{Line}<root xmlns:xsi="{Instances}">{Line}""");
        foreach (var row in sheet.Rows.Skip(1))
        {
            foreach (var name in wraps) text.Append($"\t<{name}>{Line}");
            foreach (var (key, cell) in sheet.Keys.Zip(row))
            {
                // Columns with Chinese keys are notes for the designers.
                if (key.Length == 0 || key.Any(static letter => letter is >= '\u4E00' and <= '\u9FA5')) continue;
                var value = Sheet.Text(cell);
                if (value.Length > 0) text.Append($"\t\t<{key}>{EscapeXml(value)}</{key}>{Line}");
                else if (tellsEmpty) text.Append($"<{key}/>{Line}");
            }
            foreach (var name in wraps) text.Append($"\t</{name}>{Line}");
        }
        Write(XmlFile, text.Append("</root>").ToString(), Encoding.UTF8);
    }

    /// <summary>The first sheet as objects, whose properties are named as the keys; none when there is nothing in it.</summary>
    public List<T>? ConvertToList<T>() where T : new()
    {
        if (First is not { } sheet) return null;
        var (keys, records) = (sheet.Keys, new List<T>());
        foreach (var row in sheet.Rows.Skip(1))
        {
            object record = new T();
            for (var i = 0; i < keys.Length; i++) SetTargetProperty(record, keys[i], row[i]);
            records.Add((T)record);
        }
        return records;
    }

    /// <summary>Reads how the records of each workbook are called.</summary>
    public void ReadXmlName()
    {
        var root = XDocument.Load(xmlPath).Root!;
        mList.Clear();
        sList.Clear();
        mList.AddRange(root.Elements().Select(static workbook => workbook.Name.LocalName));
        sList.AddRange(root.Elements().Elements().Select(static name => name.Value));
    }

    internal static string EscapeField(string field) =>
        field.AsSpan().IndexOfAny(",\"\n\r") < 0 ? field : $"\"{field.Replace("\"", "\"\"", StringComparison.Ordinal)}\"";

    private static void SetTargetProperty(object target, string propertyName, object? propertyValue)
    {
        if (target.GetType().GetProperty(propertyName, BindingFlags.Instance | BindingFlags.Public) is { } property)
            property.SetValue(target, Convert.ChangeType(propertyValue, property.PropertyType, CultureInfo.InvariantCulture));
    }

    private static string LuaValue(object? value) => value switch
    {
        null => "nil",
        bool isTrue => isTrue ? "true" : "false",
        string or DateTime or TimeSpan => Quote(Sheet.Text(value)),
        _ => Sheet.Text(value),
    };

    private static string Quote(string text) =>
        $"\"{text.Replace("\\", "\\\\", StringComparison.Ordinal).Replace("\"", "\\\"", StringComparison.Ordinal)
            .Replace("\r", "\\r", StringComparison.Ordinal).Replace("\n", "\\n", StringComparison.Ordinal)}\"";

    private static string EscapeXml(string text) =>
        text.Replace("&", "&amp;", StringComparison.Ordinal).Replace("<", "&lt;", StringComparison.Ordinal).Replace("]]>", "]]&gt;", StringComparison.Ordinal);

    private static void Write(string path, string text, Encoding encoding)
    {
        using var writer = new StreamWriter(path, false, encoding);
        writer.Write(text);
    }
}
