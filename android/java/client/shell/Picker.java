package client.shell;

import android.app.Activity;
import android.content.ClipData;
import android.content.ContentResolver;
import android.content.ContentValues;
import android.content.Intent;
import android.database.Cursor;
import android.net.Uri;
import android.os.Bundle;
import android.provider.MediaStore;
import android.provider.OpenableColumns;
import android.util.Base64;
import android.webkit.ValueCallback;
import android.webkit.WebChromeClient.FileChooserParams;
import java.io.IOException;
import java.io.InputStream;
import java.util.ArrayList;
import java.util.Arrays;
import java.util.List;
import org.json.JSONArray;
import org.json.JSONException;
import org.json.JSONObject;

/**
 * Lets the user choose files, or take a photo. The phone may end the app while the camera is open: then the page that comes
 * back gets what was chosen, see shell.js.
 */
class Picker {
  private static final int PIECE = 500_000;

  private final Activity window;
  private final ContentResolver files;
  private ValueCallback<Uri[]> waiting;
  private Uri photo;
  /** The field that was tapped, as shell.js knows it again. */
  private String field = "";
  /** What was chosen for a page that is gone. */
  private Uri[] left = {};
  private boolean isTold;
  /** Of the one that is being read. */
  private InputStream content;

  Picker(Activity window, Bundle saved) {
    this.window = window;
    files = window.getContentResolver();
    if (saved == null) return;
    photo = saved.getParcelable("photo");
    field = saved.getString("field", "");
  }

  void save(Bundle saved) {
    saved.putParcelable("photo", photo);
    saved.putString("field", field);
  }

  void noteField(String tapped) {
    field = tapped;
  }

  void choose(ValueCallback<Uri[]> answer, FileChooserParams wish, boolean offersCamera) {
    waiting = answer;
    boolean several = wish.getMode() == FileChooserParams.MODE_OPEN_MULTIPLE;
    String type = Arrays.toString(wish.getAcceptTypes()).startsWith("[image/") ? "image/*" : "*/*";
    Intent stored = new Intent(Intent.ACTION_GET_CONTENT)
      .addCategory(Intent.CATEGORY_OPENABLE)
      .setType(type)
      .putExtra(Intent.EXTRA_ALLOW_MULTIPLE, several);
    Intent choice = Intent.createChooser(stored, null);
    if (offersCamera) photo = files.insert(MediaStore.Images.Media.EXTERNAL_CONTENT_URI, new ContentValues());
    if (photo != null) {
      Intent camera = new Intent(MediaStore.ACTION_IMAGE_CAPTURE).putExtra(MediaStore.EXTRA_OUTPUT, photo);
      choice.putExtra(Intent.EXTRA_INITIAL_INTENTS, new Intent[] {camera});
    }
    window.startActivityForResult(choice, 0);
  }

  /** Whoever waits belongs to a page that is gone. */
  void forgetPage() {
    waiting = null;
  }

  /** False when nobody waits for it any more. */
  boolean chosen(int result, Intent data) {
    List<Uri> all = new ArrayList<>();
    ClipData several = data == null ? null : data.getClipData();
    if (several != null) {
      for (int place = 0; place < several.getItemCount(); place++) all.add(several.getItemAt(place).getUri());
    } else if (data != null && data.getData() != null) {
      all.add(data.getData());
    } else if (result == Activity.RESULT_OK && photo != null) {
      all.add(photo);
    }
    if (photo != null && !all.contains(photo)) files.delete(photo, null, null);
    photo = null;
    Uri[] found = all.toArray(new Uri[0]);
    if (waiting == null) {
      left = found;
      isTold = false;
      return false;
    }
    waiting.onReceiveValue(found.length == 0 ? null : found);
    waiting = null;
    return true;
  }

  /** What a page that has come back is to get, once: its field, and each file's name and type. */
  JSONObject leftFiles() throws JSONException {
    JSONArray all = new JSONArray();
    for (Uri file : isTold ? new Uri[0] : left) all.put(new JSONObject().put("name", nameOf(file)).put("type", files.getType(file)));
    isTold = true;
    return new JSONObject().put("field", field).put("files", all);
  }

  private String nameOf(Uri file) {
    try (Cursor found = files.query(file, new String[] {OpenableColumns.DISPLAY_NAME}, null, null, null)) {
      return found != null && found.moveToFirst() ? found.getString(0) : file.getLastPathSegment();
    }
  }

  /** The next piece of such a file as Base64; an empty text at its end, and nothing when it can't be read. */
  String read(int place) {
    try {
      if (content == null) content = files.openInputStream(left[place]);
      byte[] piece = new byte[PIECE];
      int length = content.read(piece);
      if (length > 0) return Base64.encodeToString(piece, 0, length, Base64.NO_WRAP);
      content.close();
      content = null;
      return "";
    } catch (IOException | SecurityException gone) {
      content = null;
      return null;
    }
  }
}
